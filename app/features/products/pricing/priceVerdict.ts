import {
  analyzePrice,
  chargedPriceCents,
  formatMoney,
  type PriceBreakdown,
  type PricingSettings,
  percentText,
  promotionPriceCents,
} from '@torvi/contracts';

interface ProductPrices {
  costCents: number;
  priceCents: number;
  promoPriceCents: number | null;
}

interface PriceVerdict {
  breakdown: PriceBreakdown;
  tone: 'success' | 'warning' | 'danger';
  title: string;
  text: string;
}

/** Percentage points by which the margin may be below the target and still count as reached. */
const tolerance = 0.05;

/** Compares the margin at the current price with the store's target margin. */
export function priceVerdict(
  prices: ProductPrices,
  suggestedCents: number,
  pricing: PricingSettings,
): PriceVerdict {
  const { costCents } = prices;
  const paidCents = chargedPriceCents(prices);
  const breakdown = analyzePrice(paidCents, costCents, pricing);
  const { profitCents } = breakdown;
  // Calculated from the amounts in cents, because the percentages in `breakdown` are already rounded. Rounding them
  // again could give a different result than the one shown beside this text.
  const margin = (profitCents / (pricing.marginMode === 'cost' ? costCents : paidCents)) * 100;
  const target = pricing.targetMarginPercent;

  const title = `Margem real de ${percentText(margin)} ${promotionPriceCents(prices) ? 'na promoção' : 'no seu preço'} de ${formatMoney(paidCents)}`;
  if (profitCents < 0) {
    const text = `Você perde ${formatMoney(-profitCents)} por peça depois do custo e dos encargos.`;
    return { breakdown, tone: 'danger', title, text };
  }
  if (margin + tolerance >= target) {
    const text = `Acima da meta. Para a meta bastaria ${formatMoney(suggestedCents)}.`;
    return { breakdown, tone: 'success', title, text };
  }
  const text = `Abaixo da meta de ${percentText(target)}. Para chegar nela: ${formatMoney(suggestedCents)}.`;
  return { breakdown, tone: 'warning', title, text };
}
