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
 * Form values of a coupon. Values that don't apply to the chosen discount type, channel or scope are kept, in case the
 * user switches back.
 */
export interface CouponForm extends AsStored {
  description: string;
  percent: number;
  fixedCents: number;
  /** 0: no minimum order. In `maxDiscountCents`, 0 means no maximum. */
  minOrderCents: number;
  maxDiscountCents: number;
  /** First and last day in the store's time zone. Empty: no start or no end. */
  startDate: DayKey;
  endDate: DayKey;
  /** Maximum numbers of uses, as digits. Empty: unlimited. */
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
