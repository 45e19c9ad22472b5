import {
  COUPON_REASON_MESSAGES,
  type Coupon,
  type CouponValidation,
  evaluateCoupon,
  type Order,
  type Product,
  type ProductCategory,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sampleOrder } from '../../app/features/online/coupons/form/couponPreview.ts';
import { couponRequest } from '../../app/features/online/coupons/form/couponRequest.ts';
import {
  blankCoupon,
  type CouponForm,
} from '../../app/features/online/coupons/shared/couponForm.ts';
import { type Device, testShop } from '../testing/testShop.ts';

// On this evening in São Paulo, it is already 11 March in UTC.
const now = '2026-03-10T22:30:00-03:00';
const zone = 'America/Sao_Paulo';

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
});
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();

/** Value of the products in the cart, in cents: those of the coupon's category, and all others. */
type Cart = { leggings?: number; others?: number };

const { min_order, exhausted, expired, not_eligible } = COUPON_REASON_MESSAGES;

test.each<{
  coupon: string;
  typed: Partial<CouponForm>;
  /** Absent: the sample order in the preview of the coupon form. */
  cart?: Cart;
  uses?: number;
  /** Discount in cents, or the message that says why there is none. */
  gives: number | string;
}>([
  { coupon: 'a percentage', typed: { percent: 15 }, gives: 30_00 },
  { coupon: 'half a cent', typed: { percent: 15, minOrderCents: 333_30 }, gives: 50_00 },
  { coupon: 'a capped one', typed: { percent: 20, maxDiscountCents: 30_00 }, gives: 30_00 },
  { coupon: 'an amount', typed: { discountType: 'fixed', fixedCents: 19_90 }, gives: 19_90 },
  {
    coupon: 'more than the order',
    typed: { discountType: 'fixed', fixedCents: 250_00 },
    gives: 200_00,
  },
  { coupon: 'free shipping', typed: { discountType: 'free_shipping' }, gives: 0 },
  { coupon: 'one for leggings', typed: { scope: 'categories' }, gives: 20_00 },
  {
    coupon: 'one for leggings, among others',
    typed: { scope: 'categories', minOrderCents: 100_00 },
    cart: { leggings: 20_05, others: 79_95 },
    gives: 2_01,
  },
  {
    coupon: 'one for leggings, without any',
    typed: { scope: 'categories' },
    cart: { others: 100_00 },
    gives: not_eligible,
  },
  {
    coupon: 'a minimum missed by a cent',
    typed: { minOrderCents: 100_00 },
    cart: { others: 99_99 },
    gives: min_order,
  },
  { coupon: 'the last use', typed: { maxRedemptions: '2' }, uses: 1, gives: 20_00 },
  { coupon: 'one use too many', typed: { maxRedemptions: '1' }, uses: 1, gives: exhausted },
  { coupon: 'one that ends tonight', typed: { endDate: '2026-03-10' }, gives: 20_00 },
  { coupon: 'one that ended last night', typed: { endDate: '2026-03-09' }, gives: expired },
])('form, counter and sale agree on $coupon', async ({ typed, cart, uses = 0, gives }) => {
  const call = await shop.signedIn();
  const { body: categories } = await call<ProductCategory[]>('GET /categories');
  const leggings = categories.find(({ name }) => name === 'Leggings')?.id ?? expect.fail();
  const code = `CASO-${crypto.randomUUID().slice(0, 8)}`.toUpperCase();
  const form = { ...blankCoupon, code, categoryIds: [leggings], ...typed };
  const request = couponRequest(form, zone);
  const preview = sampleOrder(form);
  const { deliveryFeeCents } = preview;

  const { leggings: ofCategory = 0, others = 0 } = cart ?? { leggings: preview.subtotalCents };
  const goods = [
    { totalCents: ofCategory, categoryId: leggings },
    { totalCents: others, categoryId: null },
  ].filter(({ totalCents }) => totalCents > 0);
  const items = await Promise.all(goods.map((line) => itemOf(call, line)));
  /** Sells the cart. The server refuses the sale unless the amount is exactly its total. */
  const sell = async (amountCents: number) => {
    const payments = [{ method: 'pix', amountCents }];
    const sale = { items, deliveryFeeCents, couponCode: code, payments };
    return (await call<Order>('POST /orders', sale)).body;
  };

  await call<Coupon>('POST /coupons', request);
  for (let use = 0; use < uses; use += 1) await sell(preview.totalCents);

  const judged = evaluateCoupon({ ...request, redemptionsCount: uses }, goods, 'pos');
  const discountCents = judged.ok ? judged.discountCents : 0;
  const isDeliveryFree = judged.ok && judged.freeShipping;
  const totalCents = ofCategory + others - discountCents + (isDeliveryFree ? 0 : deliveryFeeCents);
  const question = { code, items, deliveryFeeCents };
  const { body: counter } = await call<CouponValidation>('POST /coupons/validate', question);
  const sale = await sell(totalCents);
  expect({
    form: judged.ok ? judged.discountCents : judged.message,
    counter: counter.valid ? counter.discountCents : counter.message,
    sale: sale.error?.message ?? sale.couponDiscountCents,
  }).toEqual({ form: gives, counter: gives, sale: gives });
  if (!cart && typeof gives === 'number') {
    expect(preview).toMatchObject({ discountCents: gives, totalCents, isDeliveryFree });
  }
});

async function itemOf(call: Device, line: { totalCents: number; categoryId: string | null }) {
  const { totalCents: priceCents, categoryId } = line;
  const { body } = await call<Product>('POST /products', { name: 'Peça', priceCents, categoryId });
  return { productId: body.id, quantity: 1 };
}
