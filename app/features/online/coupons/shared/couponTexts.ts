import {
  type Coupon,
  type CouponChannel,
  formatDate,
  formatMoneyShort,
  joined,
} from '@torvi/contracts';

export const couponChannelLabels: Readonly<Record<CouponChannel, string>> = {
  all: 'Catálogo e PDV',
  catalog: 'Catálogo',
  pos: 'PDV',
};

/** Fields that texts about a coupon are built from. */
export type CouponOffer = Pick<
  Coupon,
  'discountType' | 'discountValue' | 'scope' | 'minOrderCents' | 'firstPurchaseOnly'
>;

/** Returns the discount as a short label: "10% OFF", "R$ 20 OFF", "Frete grátis". */
export function couponBadge({
  discountType,
  discountValue,
}: Pick<CouponOffer, 'discountType' | 'discountValue'>): string {
  if (discountType === 'free_shipping') return 'Frete grátis';
  return `${amountOf(discountType, discountValue)} OFF`;
}

/** Describes the discount and its main conditions: "10% de desconto em compras acima de R$ 150". */
export function couponSummary(offer: CouponOffer): string {
  const { discountType, discountValue, scope, minOrderCents, firstPurchaseOnly } = offer;
  return joined(' ', [
    discountType === 'free_shipping'
      ? 'Frete grátis'
      : `${amountOf(discountType, discountValue)} de desconto`,
    scope === 'categories' && 'em categorias selecionadas',
    scope === 'products' && 'em produtos selecionados',
    minOrderCents ? `em compras acima de ${formatMoneyShort(minOrderCents)}` : null,
    firstPurchaseOnly && 'na primeira compra',
  ]);
}

const amountOf = (discountType: 'percent' | 'fixed', value: number) =>
  discountType === 'percent' ? `${value}%` : formatMoneyShort(value);

/**
 * Returns the start date of a scheduled coupon, or the end date of any other: "Começa em 01/12/2026", "Até 31/12/2026".
 * Undefined: the coupon has no end date.
 */
export function couponDateLine(
  { status, startsAt, endsAt }: Pick<Coupon, 'status' | 'startsAt' | 'endsAt'>,
  zone: string,
): string | undefined {
  if (status === 'scheduled' && startsAt) return `Começa em ${formatDate(startsAt, zone)}`;
  if (!endsAt) return undefined;
  return `${status === 'expired' ? 'Encerrado em' : 'Até'} ${formatDate(endsAt, zone)}`;
}

export const couponInvitation = (code: string, catalogUrl: string | undefined) =>
  `Use o cupom ${code} na nossa loja${catalogUrl ? `: ${catalogUrl}` : '!'}`;
