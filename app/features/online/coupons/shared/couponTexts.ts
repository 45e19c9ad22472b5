import { type Coupon, type CouponChannel, formatMoneyShort } from '@torvi/contracts';

export const couponChannelLabels: Readonly<Record<CouponChannel, string>> = {
  all: 'Catálogo e PDV',
  catalog: 'Catálogo',
  pos: 'PDV',
};

/** What a coupon is known by: the start of every text about it. */
export type CouponOffer = Pick<
  Coupon,
  'discountType' | 'discountValue' | 'scope' | 'minOrderCents' | 'firstPurchaseOnly'
>;

/** "10% OFF" */
export function couponBadge({
  discountType,
  discountValue,
}: Pick<CouponOffer, 'discountType' | 'discountValue'>): string {
  if (discountType === 'free_shipping') return 'Frete grátis';
  return `${amountOf(discountType, discountValue)} OFF`;
}

/** "10% de desconto em compras acima de R$ 150" */
export function couponSummary(offer: CouponOffer): string {
  const { discountType, discountValue, scope, minOrderCents, firstPurchaseOnly } = offer;
  return [
    discountType === 'free_shipping'
      ? 'Frete grátis'
      : `${amountOf(discountType, discountValue)} de desconto`,
    scope === 'categories' && 'em categorias selecionadas',
    scope === 'products' && 'em produtos selecionados',
    minOrderCents && `em compras acima de ${formatMoneyShort(minOrderCents)}`,
    firstPurchaseOnly && 'na primeira compra',
  ]
    .filter(Boolean)
    .join(' ');
}

const amountOf = (discountType: 'percent' | 'fixed', value: number) =>
  discountType === 'percent' ? `${value}%` : formatMoneyShort(value);
