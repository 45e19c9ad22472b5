import { discountPercentOff, formatMoney } from '@torvi/contracts';
import type { ProductFormValues } from '../../form/productForm.ts';

type Prices = Pick<ProductFormValues, 'priceCents' | 'promoPriceCents' | 'costCents'>;

const isPromo = ({ priceCents, promoPriceCents }: Prices) =>
  Boolean(promoPriceCents && promoPriceCents < priceCents);

export function promoHint(prices: Prices): string {
  const percentOff = isPromo(prices)
    ? discountPercentOff(prices.priceCents, prices.promoPriceCents ?? 0)
    : 0;
  return percentOff > 0
    ? `${percentOff}% OFF: o preço antigo aparece riscado`
    : 'Opcional. Mostra o preço antigo riscado.';
}

/** What a piece leaves over its cost. Null while price or cost are missing. */
export function grossProfit(prices: Prices): { isLoss: boolean; text: string } | null {
  const { priceCents, promoPriceCents, costCents } = prices;
  const charged = isPromo(prices) ? (promoPriceCents ?? 0) : priceCents;
  if (!charged || !costCents) return null;

  const profit = charged - costCents;
  const percent = Math.round((profit / charged) * 100);
  return {
    isLoss: profit < 0,
    text: `Lucro bruto de ${formatMoney(profit)} por unidade (${percent}%).`,
  };
}
