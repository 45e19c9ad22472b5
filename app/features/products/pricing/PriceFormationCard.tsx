/*
 * Renders the pricing card of a product: a one-line summary of the store's rules, the advice from
 * PriceAdvice, and a footer with the last purchase cost and a link to the pricing settings. The
 * rules are parsed from the company settings in the session, and the summary and the advice both
 * work from that one object. Prices come in as props and a chosen price leaves through onUsePrice,
 * so the card keeps no state of its own.
 */
import {
  formatMoney,
  type PricingSettings,
  parsePricingSettings,
  percentText,
  priceRoundingLabels,
  totalChargesPercent,
} from '@torvi/contracts';
import { Card, CardBody, CardHeader } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Calculator from '~icons/ph/calculator';
import { PriceAdvice } from './PriceAdvice.tsx';

interface PriceFormationCardProps {
  costCents: number | null;
  /** Cost per unit in the last purchase. Null: unknown. */
  lastCostCents: number | null;
  priceCents: number;
  promoPriceCents: number | null;
  onUsePrice: (cents: number) => void;
  disabled?: boolean | undefined;
}

/** Shows the profit after cost and charges, and the price that reaches the store's target margin. */
export function PriceFormationCard({ lastCostCents, ...prices }: PriceFormationCardProps) {
  const pricing = parsePricingSettings(useMe().company.settings.pricing);
  const canAdjust = usePermission('settings.manage');
  // The cost stays inside `prices`, because PriceAdvice gets that object as a whole. Only
  // lastCostCents is taken out, as it matters to the footer alone.
  const { costCents } = prices;
  // Both costs must be known and differ, and the current one must be above 0. With 4000 and a last
  // purchase at 4500 the footer names both; with 4000 twice, or null on either side, it names
  // neither. The null checks also narrow the types for formatMoney below.
  const isCostNews =
    costCents !== null && costCents > 0 && lastCostCents !== null && lastCostCents !== costCents;

  return (
    <Card>
      <CardHeader
        title={
          <span className="flex items-center gap-2">
            <Calculator aria-hidden="true" className="size-5 text-ink-3" />
            Formação de preço
          </span>
        }
        subtitle={rulesInWords(pricing)}
      />
      <CardBody className="grid gap-4">
        <PriceAdvice {...prices} pricing={pricing} />
        {(isCostNews || canAdjust) && (
          <div className="flex flex-wrap items-center gap-x-4 gap-y-2 text-caption text-ink-3">
            {isCostNews && (
              <span>
                <span className="inline-block">Última compra a {formatMoney(lastCostCents)},</span>{' '}
                <span className="inline-block">custo médio {formatMoney(costCents)}</span>
              </span>
            )}
            {canAdjust && (
              <TextLink to={paths.priceSettings} className="ml-auto">
                Ajustar imposto, taxas e meta
              </TextLink>
            )}
          </div>
        )}
      </CardBody>
    </Card>
  );
}

/**
 * The rounding label is put in lower case because it continues the sentence. A margin mode other
 * than 'cost' is worded as a margin on the sale price.
 */
function rulesInWords(pricing: PricingSettings): string {
  const base = pricing.marginMode === 'cost' ? 'sobre o custo' : 'sobre a venda';
  const target = `Meta de ${percentText(pricing.targetMarginPercent)} de margem ${base}`;
  const charges = `encargos de ${percentText(totalChargesPercent(pricing))}`;
  return `${target}, ${charges}, ${priceRoundingLabels[pricing.rounding].toLowerCase()}.`;
}
