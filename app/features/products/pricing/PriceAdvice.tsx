/*
 * Guides the user from a cost to a price in stages, each an early return: ask for the cost,
 * explain why no price can be suggested, offer the suggestion, and finally judge the price
 * entered. The order matters, since each stage relies on the values the earlier ones have ruled
 * out. A suggestion reaches the form through `onUsePrice` when the user presses a button.
 */
import { formatMoney, formatNumber, type PricingSettings, suggestPrice } from '@torvi/contracts';
import { Button, cx } from '@torvi/ui';
import CheckCircle from '~icons/ph/check-circle-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { PriceCompositionBar } from './PriceCompositionBar.tsx';
import { priceVerdict } from './priceVerdict.ts';

interface PriceAdviceProps {
  costCents: number | null;
  priceCents: number;
  promoPriceCents: number | null;
  pricing: PricingSettings;
  onUsePrice: (cents: number) => void;
  /**
   * Hides the buttons that apply a suggestion, but keeps the advice visible.
   */
  disabled?: boolean | undefined;
}

/**
 * Indexed by the tone from `priceVerdict`, so a new tone there needs an entry here.
 */
const toneClasses = {
  success: 'bg-success-soft text-success',
  warning: 'bg-warning-soft text-warning',
  danger: 'bg-danger-soft text-danger',
};

export function PriceAdvice({
  costCents,
  priceCents,
  promoPriceCents,
  pricing,
  onUsePrice,
  disabled,
}: PriceAdviceProps) {
  // A cost of 0 is treated like a missing one.
  if (!costCents) {
    return (
      <p className="text-ink-2 text-label">
        Informe o custo médio (em Opcionais) para ver a margem e o preço que a sua meta pede.
      </p>
    );
  }

  const { priceCents: suggested, markup, message } = suggestPrice(costCents, pricing);
  // From here on `suggested` is a number; when it is null, `message` is shown instead.
  if (suggested === null) {
    return (
      <p className="flex gap-2 font-medium text-danger text-label">
        <WarningCircle aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
        {message}
      </p>
    );
  }

  // With no price yet there is nothing to judge, and the bar further down would render nothing for
  // a price of 0.
  if (priceCents <= 0) {
    return (
      <div className="flex flex-wrap items-end justify-between gap-3">
        <div>
          <p className="text-ink-2 text-label">Preço sugerido pela meta</p>
          <p className="font-figures font-semibold text-figure-kpi-lg tabular-nums">
            {formatMoney(suggested)}
          </p>
          <p className="text-caption text-ink-3">{formatNumber(markup, 2)}× o custo</p>
        </div>
        {!disabled && (
          <Button variant="soft" onClick={() => onUsePrice(suggested)}>
            Usar preço sugerido
          </Button>
        )}
      </div>
    );
  }

  const prices = { costCents, priceCents, promoPriceCents };
  // The bar gets its price from `breakdown`, not from `priceCents`, so that its parts and its
  // total come from the same calculation.
  const { breakdown, tone, title, text } = priceVerdict(prices, suggested, pricing);
  const ToneIcon = tone === 'success' ? CheckCircle : WarningCircle;
  // The button at the end needs a tone other than success and a suggestion that differs from the
  // current price; otherwise pressing it would change nothing.
  return (
    <>
      <PriceCompositionBar
        cost={breakdown.costCents}
        charges={breakdown.chargesCents}
        profit={breakdown.profitCents}
        price={breakdown.priceCents}
      />
      <div className={cx('flex gap-2.5 rounded-lg px-3.5 py-3 text-label', toneClasses[tone])}>
        <ToneIcon aria-hidden="true" className="size-5 shrink-0" />
        <div>
          <p className="font-semibold">{title}</p>
          <p>{text}</p>
        </div>
      </div>
      {tone !== 'success' && !disabled && suggested !== priceCents && (
        <Button
          variant="soft"
          size="sm"
          className="justify-self-start"
          onClick={() => onUsePrice(suggested)}
        >
          Usar {formatMoney(suggested)} como preço
        </Button>
      )}
    </>
  );
}
