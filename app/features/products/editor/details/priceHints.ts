/*
 * Writes the hints for discount and profit from the form's prices, which are in cents.
 */
import {
  chargedPriceCents,
  discountPercentOff,
  formatMoney,
  promotionPriceCents,
} from '@torvi/contracts';
import type { ProductFormValues } from '../../form/productForm.ts';

type Prices = Pick<ProductFormValues, 'priceCents' | 'promoPriceCents' | 'costCents'>;

export function promoHint(prices: Prices): string {
  const promotion = promotionPriceCents(prices);
  // Without a promotion the percentage is 0, which leads to the neutral hint below.
  const percentOff = promotion ? discountPercentOff(prices.priceCents, promotion) : 0;
  return percentOff > 0
    ? `${percentOff}% OFF: o preço antigo aparece riscado`
    : 'Opcional. Mostra o preço antigo riscado.';
}

/** Returns the gross profit per unit at the current price. Null: price or cost is missing. */
export function grossProfit(prices: Prices): { isLoss: boolean; text: string } | null {
  const { costCents } = prices;
  const charged = chargedPriceCents(prices);
  // A charged price of 0 must stop here too, because the percentage below divides by it.
  if (!charged || !costCents) return null;

  const profit = charged - costCents;
  // The percentage refers to the charged price, not to the cost: 5000 charged and a cost of 6000
  // give -1000 / 5000, so -20.
  const percent = Math.round((profit / charged) * 100);
  return {
    isLoss: profit < 0,
    text: `Lucro bruto de ${formatMoney(profit)} por unidade (${percent}%).`,
  };
}
