import { discountPercentOff, formatMoney, lineTotalCents, percentOf } from '@torvi/contracts';
import { Button, MoneyField } from '@torvi/ui';
import type { CartLine } from '../cart/sale.ts';
import { QuickPercents, quickPercentsWithin } from '../shared/QuickPercents.tsx';

interface LinePriceFieldsProps {
  line: CartLine;
  /** Quantity as currently typed, for calculating the discount of the whole line. */
  quantity: number;
  priceCents: number;
  onChange: (cents: number) => void;
  limit: number;
  isOverLimit: boolean;
}

/** Lets the user change the unit price in this sale, by typing it or with buttons for common discounts. */
export function LinePriceFields({
  line: { defaultPriceCents },
  quantity,
  priceCents,
  onChange,
  limit,
  isOverLimit,
}: LinePriceFieldsProps) {
  const percents = quickPercentsWithin(limit);
  const isRepriced = priceCents !== defaultPriceCents;
  const priceAfter = (percent: number) => defaultPriceCents - percentOf(defaultPriceCents, percent);
  const isChosen = (percent: number) => isRepriced && priceCents === priceAfter(percent);
  const reset = () => onChange(defaultPriceCents);

  return (
    <>
      {percents.length > 0 && (
        <div className="grid gap-1.5">
          <div className="flex justify-between text-label font-medium">
            Desconto neste item
            {isRepriced && (
              <Button variant="link" className="text-label" onClick={reset}>
                Sem desconto
              </Button>
            )}
          </div>
          <QuickPercents
            aria-label="Desconto rápido no item"
            percents={percents}
            isChosen={isChosen}
            onChoose={(percent) => (isChosen(percent) ? reset() : onChange(priceAfter(percent)))}
          />
        </div>
      )}
      <MoneyField
        label="Preço unitário nesta venda"
        error={
          isOverLimit
            ? `Acima do seu limite de ${limit}% de desconto. Peça para um gerente.`
            : undefined
        }
        hint={priceHint(defaultPriceCents, priceCents, quantity)}
        value={priceCents}
        onChange={onChange}
      />
    </>
  );
}

function priceHint(defaultCents: number, priceCents: number, quantity: number) {
  if (priceCents > defaultCents) return 'Preço acima do cadastro.';
  const savedCents = lineTotalCents(quantity, defaultCents) - lineTotalCents(quantity, priceCents);
  if (savedCents <= 0) return undefined;
  const percent = discountPercentOff(defaultCents, priceCents);
  return `Desconto de ${formatMoney(savedCents)} no item (${percent}%).`;
}
