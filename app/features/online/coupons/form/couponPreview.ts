/*
 * Turns the unsaved form into what the user sees of it: an example order and a list of conditions.
 * `offerOf` picks the values that matter for the offer and gets the discount value from
 * `discountValueOf`, as the request does. `sampleOrder` passes that offer to `evaluateCoupon`, so
 * the example follows the shared calculation instead of having its own.
 */
import {
  type CouponChannel,
  countLabel,
  evaluateCoupon,
  formatDayMonthYear,
  formatMoneyShort,
} from '@torvi/contracts';
import type { CouponForm } from '../shared/couponForm.ts';
import type { CouponOffer } from '../shared/couponTexts.ts';
import { discountValueOf } from './couponRequest.ts';

/** Returns the part of the form that texts about a coupon are built from. */
export function offerOf(form: CouponForm): CouponOffer {
  const { discountType, scope, minOrderCents, firstPurchaseOnly } = form;
  const discountValue = discountValueOf(form);
  return { discountType, discountValue, scope, minOrderCents, firstPurchaseOnly };
}

/**
 * Amounts are in cents. The underscore separates the cents for the reader: `200_00` is 20000.
 */
const usualOrderCents = 200_00;
const deliveryFeeCents = 12_00;

/** Calculates an example order with this coupon: R$ 200, or the coupon's minimum order if that is higher. */
export function sampleOrder(form: CouponForm) {
  const { discountType, maxDiscountCents } = form;
  // A minimum of R$ 300 raises the example to R$ 300, while one of R$ 150 leaves it at R$ 200. A
  // smaller order wouldn't reach the minimum that the offer contains.
  const subtotalCents = Math.max(usualOrderCents, form.minOrderCents);
  // Dates, limits, channel and scope are opened up here, so that they don't keep the example from
  // showing the discount. They have to stand after the spread, because `scope: 'all'` replaces the
  // scope from `offerOf`. A cap of 0 means no cap and becomes null.
  const evaluation = evaluateCoupon(
    {
      ...offerOf(form),
      maxDiscountCents: (discountType === 'percent' && maxDiscountCents) || null,
      maxRedemptions: null,
      startsAt: null,
      endsAt: null,
      isActive: true,
      channel: 'all',
      scope: 'all',
      categoryIds: [],
      productIds: [],
    },
    [{ totalCents: subtotalCents }],
    'catalog',
    deliveryFeeCents,
  );
  // If the coupon is refused, the example shows the order without a discount and with the delivery
  // fee.
  const discountCents = evaluation.ok ? evaluation.discountCents : 0;
  const isDeliveryFree = evaluation.ok && evaluation.freeShipping;
  return {
    subtotalCents,
    discountCents,
    deliveryFeeCents,
    isDeliveryFree,
    totalCents: subtotalCents - discountCents + (isDeliveryFree ? 0 : deliveryFeeCents),
  };
}

const channelRules: Record<CouponChannel, string> = {
  all: 'Vale no catálogo e no PDV',
  catalog: 'Vale só no catálogo',
  pos: 'Vale só no PDV (caixa da loja)',
};

/** Lists the coupon's conditions in words for customers. */
export function couponRules(form: CouponForm): string[] {
  const { startDate, endDate, discountType, scope, categoryIds, productIds } = form;
  const { maxRedemptions, maxRedemptionsPerCustomer } = form;
  // Before the first choice, a count would read as zero categories, so general words take its
  // place.
  const categories =
    categoryIds.length > 0
      ? countLabel(categoryIds.length, 'categoria', 'categorias')
      : 'algumas categorias';
  const products =
    productIds.length > 0
      ? countLabel(productIds.length, 'produto', 'produtos')
      : 'alguns produtos';
  // A condition that doesn't apply leaves false or an empty string in its place. The order here is
  // the order of the list.
  const rules = [
    startDate && `A partir de ${formatDayMonthYear(startDate)}`,
    endDate ? `Válido até ${formatDayMonthYear(endDate)}` : 'Sem data para acabar',
    form.minOrderCents > 0 && `Pedido mínimo de ${formatMoneyShort(form.minOrderCents)}`,
    discountType === 'percent' &&
      form.maxDiscountCents > 0 &&
      `Desconto de até ${formatMoneyShort(form.maxDiscountCents)}`,
    maxRedemptions && `Limitado a ${maxRedemptions} ${maxRedemptions === '1' ? 'uso' : 'usos'}`,
    maxRedemptionsPerCustomer && `${maxRedemptionsPerCustomer} por cliente`,
    form.firstPurchaseOnly && 'Só na primeira compra',
    scope === 'categories' && `Em ${categories}`,
    scope === 'products' && `Em ${products}`,
    channelRules[form.channel],
  ];
  // The first filter removes false. The second removes the empty strings that an empty start date
  // or limit leaves behind.
  return rules.filter((rule) => typeof rule === 'string').filter((rule) => rule !== '');
}
