import { analyzePrice, type PricingSettings, percentOf, sumOf } from '@torvi/contracts';

export interface PricePart {
  label: string;
  cents: number;
  /** Background class of this part, in the bar and in the list below it. */
  color: string;
}

const charges = [
  { name: 'taxPercent', label: 'Impostos', color: 'bg-chart-3' },
  { name: 'cardFeePercent', label: 'Taxa de cartão', color: 'bg-chart-5' },
  { name: 'commissionPercent', label: 'Comissão', color: 'bg-chart-4' },
  { name: 'otherPercent', label: 'Outros', color: 'bg-chart-1' },
] as const;

/**
 * Splits a price into cost, charges and profit. The rounded parts add up to exactly the price, unless the price causes
 * a loss.
 */
export function splitPrice(priceCents: number, costCents: number, pricing: PricingSettings) {
  const figures = analyzePrice(priceCents, costCents, pricing);
  const { chargesCents, profitCents } = figures;
  const parts: PricePart[] = charges
    .filter(({ name }) => pricing[name] > 0)
    .map(({ name, label, color }) => ({
      label,
      color,
      cents: percentOf(priceCents, pricing[name]),
    }));

  // The sum of the rounded charges can differ from `chargesCents` by a cent. This difference is added to the last
  // charge.
  const last = parts.at(-1);
  if (last) last.cents += chargesCents - sumOf(parts, ({ cents }) => cents);

  parts.unshift({ label: 'Custo', cents: figures.costCents, color: 'bg-chart-6' });
  if (profitCents > 0) parts.push({ label: 'Lucro', cents: profitCents, color: 'bg-chart-2' });
  return {
    parts,
    profitCents,
    marginPercent:
      pricing.marginMode === 'cost' ? figures.marginOnCostPercent : figures.marginOnSalePercent,
  };
}
