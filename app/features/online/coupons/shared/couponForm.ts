import type { Coupon, DayKey } from '@torvi/contracts';

type AsStored = Pick<
  Coupon,
  | 'code'
  | 'discountType'
  | 'isActive'
  | 'channel'
  | 'scope'
  | 'categoryIds'
  | 'productIds'
  | 'firstPurchaseOnly'
  | 'showInCatalog'
>;

/**
 * A coupon as it is typed. What belongs to another kind of discount, channel or scope is kept for when the
 * user comes back to it.
 */
export interface CouponForm extends AsStored {
  description: string;
  percent: number;
  fixedCents: number;
  /** 0 is no minimum, and no cap. */
  minOrderCents: number;
  maxDiscountCents: number;
  /** Days of the store; '' leaves that end open. */
  startDate: DayKey;
  endDate: DayKey;
  /** Digits; '' is without limit. */
  maxRedemptions: string;
  maxRedemptionsPerCustomer: string;
}

export const blankCoupon: Readonly<CouponForm> = {
  code: '',
  description: '',
  discountType: 'percent',
  percent: 10,
  fixedCents: 0,
  minOrderCents: 0,
  maxDiscountCents: 0,
  startDate: '',
  endDate: '',
  maxRedemptions: '',
  maxRedemptionsPerCustomer: '',
  isActive: true,
  channel: 'all',
  scope: 'all',
  categoryIds: [],
  productIds: [],
  firstPurchaseOnly: false,
  showInCatalog: false,
};
