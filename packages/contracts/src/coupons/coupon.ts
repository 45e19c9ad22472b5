export const couponDiscountTypes = ['percent', 'fixed', 'free_shipping'] as const;
export type CouponDiscountType = (typeof couponDiscountTypes)[number];

export const couponChannels = ['all', 'catalog', 'pos'] as const;
export type CouponChannel = (typeof couponChannels)[number];

export const couponScopes = ['all', 'categories', 'products'] as const;
export type CouponScope = (typeof couponScopes)[number];

export type CouponStatus = 'active' | 'scheduled' | 'expired' | 'exhausted' | 'inactive';

/** A discount code that customers type in the catalogue or tell the cashier. */
export interface Coupon {
  id: string;
  code: string;
  description: string | null;
  discountType: CouponDiscountType;
  /** A percentage, or an amount in cents; 0 for free shipping. */
  discountValue: number;
  /** The smallest subtotal that it needs. */
  minOrderCents: number | null;
  /** The most that a percentage takes off. */
  maxDiscountCents: number | null;
  /** How often it can be used, by everyone and by each customer; null means without limit. */
  maxRedemptions: number | null;
  maxRedemptionsPerCustomer: number | null;
  startsAt: string | null;
  endsAt: string | null;
  isActive: boolean;
  channel: CouponChannel;
  scope: CouponScope;
  categoryIds: string[];
  productIds: string[];
  firstPurchaseOnly: boolean;
  showInCatalog: boolean;
  status: CouponStatus;
  redemptionsCount: number;
  totalDiscountCents: number;
  createdAt: string;
}
