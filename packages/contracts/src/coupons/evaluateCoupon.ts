/*
 * Decides whether a coupon can be used on a cart and how many cents it takes off. `evaluateCoupon`
 * first marks the lines that the coupon covers, then asks `obstacleTo` for a reason to refuse, and
 * finally works out the discount from the covered lines alone. Refusals are returned as values
 * with a message for the customer, not thrown.
 */
import { percentOf } from '../format/money.ts';
import { sumOf } from '../lists/sumOf.ts';
import type { CouponRequest } from './coupon.ts';

/** Messages for the reasons why a coupon can't be used. Only the server can check the last three. */
export const COUPON_REASON_MESSAGES = {
  inactive: 'Este cupom não está ativo.',
  not_started: 'Este cupom ainda não está valendo.',
  expired: 'Este cupom expirou.',
  exhausted: 'Este cupom já atingiu o limite de usos.',
  min_order: 'O pedido não atingiu o valor mínimo para este cupom.',
  not_eligible: 'Nenhum produto do carrinho participa deste cupom.',
  wrong_channel: 'Este cupom não é válido neste canal de venda.',
  per_customer_limit: 'Este cliente já usou este cupom o máximo de vezes permitido.',
  first_purchase_only: 'Este cupom é válido apenas na primeira compra.',
  not_found: 'Cupom não encontrado.',
} as const;
export type CouponReason = keyof typeof COUPON_REASON_MESSAGES;

export type CouponEvaluation =
  | { ok: false; reason: CouponReason; message: string }
  | {
      ok: true;
      /**
       * 0 for free shipping, whose benefit is reported through `freeShipping` instead.
       */
      discountCents: number;
      freeShipping: boolean;
      /** Subtotal of the products to which the coupon applies. */
      eligibleSubtotalCents: number;
      /** Whether the coupon applies to each line of the cart, in the same order. */
      eligibleLines: boolean[];
      message: string;
    };

/**
 * A line without a product or category id is covered only by coupons whose scope doesn't need that
 * id.
 */
export interface CouponLine {
  totalCents: number;
  productId?: string | null | undefined;
  categoryId?: string | null | undefined;
}

/**
 * Leaves out the fields that aren't judged here, such as the limit per customer. Without
 * `redemptionsCount`, the coupon counts as unused.
 */
type JudgedCoupon = Omit<
  CouponRequest,
  'code' | 'description' | 'maxRedemptionsPerCustomer' | 'firstPurchaseOnly' | 'showInCatalog'
> & { redemptionsCount?: number | undefined };

export function evaluateCoupon(
  coupon: JudgedCoupon,
  lines: readonly CouponLine[],
  channel: 'catalog' | 'pos',
  deliveryFeeCents = 0,
  now: Date = new Date(),
): CouponEvaluation {
  const subtotalCents = centsOf(lines);
  const eligibleLines = lines.map((line) => isEligible(coupon, line));
  const eligibleSubtotalCents = centsOf(lines.filter((_, at) => eligibleLines[at]));
  // Runs before the check for covered products, so a cart that fails both reports `min_order`, not
  // `not_eligible`.
  const obstacle = obstacleTo(coupon, channel, now, subtotalCents);
  if (obstacle) return refused(obstacle);

  const { discountType, discountValue, maxDiscountCents } = coupon;
  const isFreeShipping = discountType === 'free_shipping';
  // Free shipping is exempt because it doesn't depend on the covered products: it is granted even
  // if no line matches the scope.
  if (!isFreeShipping && eligibleSubtotalCents <= 0) return refused('not_eligible');

  // Computes all three amounts and picks one by type. Neither a percentage nor a fixed amount can
  // exceed the covered subtotal: 50.00 off products worth 20.00 gives 20.00.
  const discountCents = {
    percent: percentOf(eligibleSubtotalCents, Math.min(discountValue, 100)),
    fixed: Math.min(eligibleSubtotalCents, discountValue),
    free_shipping: 0,
  }[discountType];
  // With no cap, the discount is compared with itself and stays as it is. A cap of 5.00 cuts 12.50
  // to 5.00.
  return {
    ok: true,
    discountCents: Math.min(discountCents, maxDiscountCents ?? discountCents),
    freeShipping: isFreeShipping && deliveryFeeCents >= 0,
    eligibleSubtotalCents,
    eligibleLines,
    message: {
      percent: `${discountValue}% de desconto`,
      fixed: 'Desconto aplicado',
      free_shipping: 'Frete grátis',
    }[discountType],
  };
}

/**
 * Returns the first obstacle found, so the order of the checks decides which message the customer
 * sees.
 */
function obstacleTo(
  coupon: JudgedCoupon,
  channel: 'catalog' | 'pos',
  now: Date,
  subtotalCents: number,
): CouponReason | undefined {
  const { startsAt, endsAt, maxRedemptions, redemptionsCount = 0, minOrderCents } = coupon;
  if (!coupon.isActive) return 'inactive';
  if (coupon.channel !== 'all' && coupon.channel !== channel) return 'wrong_channel';
  // Both ends are inclusive: a coupon still works at the exact instant of `startsAt` or `endsAt`.
  if (startsAt && new Date(startsAt) > now) return 'not_started';
  if (endsAt && new Date(endsAt) < now) return 'expired';
  // With a limit of 3, a count of 2 still allows one more use and a count of 3 refuses.
  if (maxRedemptions !== null && redemptionsCount >= maxRedemptions) return 'exhausted';
  // The minimum is compared with the whole cart, including products to which the coupon doesn't apply.
  if (minOrderCents && subtotalCents < minOrderCents) return 'min_order';
  return undefined;
}

function isEligible({ scope, categoryIds, productIds }: JudgedCoupon, line: CouponLine): boolean {
  if (scope === 'categories') return !!line.categoryId && categoryIds.includes(line.categoryId);
  if (scope === 'products') return !!line.productId && productIds.includes(line.productId);
  return true;
}

const centsOf = (lines: readonly CouponLine[]) => sumOf(lines, ({ totalCents }) => totalCents);

function refused(reason: CouponReason): CouponEvaluation {
  return { ok: false, reason, message: COUPON_REASON_MESSAGES[reason] };
}
