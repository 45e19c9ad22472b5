/*
 * Checks discounts and refusals with one table of cases. Each row overrides a few fields of a
 * valid 10% coupon, which is then evaluated for the same cart, channel and moment, so a different
 * result comes from the overrides alone.
 */
import { expect, test } from 'vitest';
import type { Coupon } from './coupon.ts';
import { evaluateCoupon } from './evaluateCoupon.ts';

/**
 * Passed to the function in place of the real clock, so that the date cases don't change with
 * time.
 */
const now = new Date('2026-03-10T12:00:00Z');
const tenPercent: Parameters<typeof evaluateCoupon>[0] = {
  discountType: 'percent',
  discountValue: 10,
  minOrderCents: null,
  maxDiscountCents: null,
  maxRedemptions: null,
  startsAt: null,
  endsAt: null,
  isActive: true,
  channel: 'all',
  scope: 'all',
  categoryIds: [],
  productIds: [],
};
/**
 * Adds up to 125.00, hence 12.50 for the plain 10% case. The last line has no ids, so only a
 * coupon for the whole cart covers it.
 */
const cart = [
  { totalCents: 100_00, productId: 'p1', categoryId: 'tops' },
  { totalCents: 20_00, productId: 'p2', categoryId: 'meias' },
  { totalCents: 5_00 },
];

/**
 * Covers just the 20.00 line: 10% gives 2.00, and a fixed 50.00 stops at 20.00.
 */
const ofSocks: Partial<Coupon> = { scope: 'categories', categoryIds: ['meias'] };

// Some refusals break two conditions at once to pin down which reason wins: inactive before wrong
// channel, wrong channel before expired, expired before exhausted. Reordering the checks in
// `evaluateCoupon` makes these rows fail.
test.each<{ what: string; coupon: Partial<Coupon>; gives: object }>([
  { what: 'a percentage', coupon: {}, gives: { discountCents: 12_50 } },
  {
    what: 'a percentage with a cap',
    coupon: { maxDiscountCents: 5_00 },
    gives: { discountCents: 5_00 },
  },
  {
    what: 'a part of the cart, whose minimum counts all of it',
    coupon: { ...ofSocks, minOrderCents: 120_00 },
    gives: { discountCents: 2_00, eligibleSubtotalCents: 20_00 },
  },
  {
    what: 'no more than the products it is for',
    coupon: { discountType: 'fixed', discountValue: 50_00, ...ofSocks },
    gives: { discountCents: 20_00 },
  },
  {
    what: 'free shipping, whatever is in the cart',
    coupon: { discountType: 'free_shipping', scope: 'products', productIds: ['p9'] },
    gives: { discountCents: 0, freeShipping: true },
  },
  {
    what: 'its first and last moments',
    coupon: { startsAt: now.toISOString(), endsAt: now.toISOString() },
    gives: { ok: true },
  },
  {
    what: 'nothing once it is switched off, on whichever channel',
    coupon: { isActive: false, channel: 'catalog' },
    gives: { reason: 'inactive' },
  },
  {
    what: 'nothing elsewhere',
    coupon: { channel: 'catalog', endsAt: '2026-01-01T00:00:00Z' },
    gives: { reason: 'wrong_channel' },
  },
  {
    what: 'nothing after its end, used up or not',
    coupon: { endsAt: '2026-03-10T11:59:59Z', maxRedemptions: 3, redemptionsCount: 3 },
    gives: { reason: 'expired' },
  },
  {
    what: 'nothing once it is used up',
    coupon: { maxRedemptions: 3, redemptionsCount: 3 },
    gives: { reason: 'exhausted' },
  },
  {
    what: 'nothing below its minimum',
    coupon: { minOrderCents: 125_01 },
    gives: { reason: 'min_order' },
  },
  {
    what: 'nothing without a product it is for',
    coupon: { scope: 'products', productIds: ['p9'] },
    gives: { reason: 'not_eligible' },
  },
])('a coupon gives $what', ({ coupon, gives }) => {
  // `toMatchObject` compares only the fields that a row names. The channel is `pos`, so coupons
  // for `catalog` are refused.
  expect(evaluateCoupon({ ...tenPercent, ...coupon }, cart, 'pos', 0, now)).toMatchObject(gives);
});
