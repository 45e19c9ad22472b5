/*
 * Tests the conversion between form and request in both directions, the form's faults, the example
 * order and the rules in words. `form` fills a blank coupon with a valid code, so that each test
 * names just the values it is about. `coupon` is itself built by `couponRequest`, which makes the
 * first test a check of that function's dates and then of the way back.
 */
import type { Coupon } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { blankCoupon, type CouponForm } from '../shared/couponForm.ts';
import { couponFaults } from './couponFaults.ts';
import { couponRules, sampleOrder } from './couponPreview.ts';
import { couponRequest, couponToForm } from './couponRequest.ts';

const zone = 'America/Sao_Paulo';
const form = (typed: Partial<CouponForm>): CouponForm => ({
  ...blankCoupon,
  code: 'VERAO',
  ...typed,
});
/**
 * The fields that a request lacks are added by hand.
 */
const coupon: Coupon = {
  ...couponRequest(form({ startDate: '2026-03-01', endDate: '2026-03-31' }), zone),
  id: 'c1',
  status: 'active',
  redemptionsCount: 0,
  totalDiscountCents: 0,
  createdAt: '2026-02-01T12:00:00.000Z',
};

test('days begin and end with those of the store', () => {
  expect(coupon).toMatchObject({
    startsAt: '2026-03-01T03:00:00.000Z',
    endsAt: '2026-04-01T02:59:59.000Z',
  });
  // The stored end is already 1 April in UTC. Reading it in the store's time zone gives 31 March
  // again.
  expect(couponToForm(coupon, zone)).toMatchObject({
    startDate: '2026-03-01',
    endDate: '2026-03-31',
  });
});

test('an hour that another client chose stays until its day is changed', () => {
  // 15:00 UTC is noon in São Paulo, an hour that the form can't express.
  const atNoon = { ...coupon, endsAt: '2026-03-31T15:00:00.000Z' };
  const typed = couponToForm(atNoon, zone);
  // Passes the stored coupon as third argument. Without it, the hour would be replaced by the end
  // of the day.
  const endOf = (endDate: string) => couponRequest({ ...typed, endDate }, zone, atNoon).endsAt;
  expect(endOf('2026-03-31')).toBe(atNoon.endsAt);
  expect(endOf('2026-03-30')).toBe('2026-03-31T02:59:59.000Z');
  expect(endOf('')).toBeNull();
});

test('what belongs to another kind, scope or channel stays in the form and is not sent', () => {
  // Each of these values is valid by itself, but the cap needs a percentage, the categories need
  // another scope, and the catalogue needs another channel.
  const typed = form({
    discountType: 'fixed',
    fixedCents: 20_00,
    maxDiscountCents: 5_00,
    categoryIds: ['tops'],
    productIds: ['p1'],
    scope: 'products',
    channel: 'pos',
    showInCatalog: true,
  });
  expect(couponRequest(typed, zone)).toMatchObject({
    discountValue: 20_00,
    maxDiscountCents: null,
    categoryIds: [],
    productIds: ['p1'],
    showInCatalog: false,
  });
});

// The faults are compared as a list, so their order counts: `maxRedemptions` comes before
// `productIds`, as on the page. The third case shows that a zero amount is ignored while the
// discount is a percentage.
test.each<{ typed: Partial<CouponForm>; faults: (keyof CouponForm)[] }>([
  { typed: {}, faults: [] },
  { typed: { code: 'VOLTE20' }, faults: ['code'] },
  { typed: { percent: 0, fixedCents: 0 }, faults: ['percent'] },
  { typed: { discountType: 'fixed', percent: 0 }, faults: ['fixedCents'] },
  { typed: { startDate: '2026-03-02', endDate: '2026-03-01' }, faults: ['endDate'] },
  { typed: { startDate: '2026-03-02', endDate: '2026-03-02' }, faults: [] },
  { typed: { endDate: '2026-02-27' }, faults: ['endDate'] },
  { typed: { endDate: '2026-02-28' }, faults: [] },
  // In the past, but accepted, because this end date is already stored.
  { typed: { endDate: '2025-12-31' }, faults: [] },
  { typed: { scope: 'products', maxRedemptions: '0' }, faults: ['maxRedemptions', 'productIds'] },
])('$typed has faults in $faults', ({ typed, faults }) => {
  // With this `today`, an end on 27 February is one day late and an end on 28 February is still
  // accepted.
  const around = { taken: ['VOLTE20'], today: '2026-02-28', storedEnd: '2025-12-31' };
  expect(Object.keys(couponFaults(form(typed), around))).toEqual(faults);
});

// The order is R$ 200 plus R$ 12 for delivery, so 10 % off gives 200 - 20 + 12 = 192. 20 % would
// be R$ 40 but is capped at 30. A fixed R$ 250 is limited to the R$ 200 of the goods, which leaves
// the delivery fee, and the cap doesn't apply to it.
test.each<{ typed: Partial<CouponForm>; shows: Partial<ReturnType<typeof sampleOrder>> }>([
  { typed: { percent: 10 }, shows: { discountCents: 20_00, totalCents: 192_00 } },
  { typed: { minOrderCents: 300_00 }, shows: { subtotalCents: 300_00, discountCents: 30_00 } },
  { typed: { percent: 20, maxDiscountCents: 30_00 }, shows: { discountCents: 30_00 } },
  {
    typed: { discountType: 'fixed', fixedCents: 250_00, maxDiscountCents: 30_00 },
    shows: { discountCents: 200_00, totalCents: 12_00 },
  },
  {
    typed: { discountType: 'free_shipping' },
    shows: { discountCents: 0, isDeliveryFree: true, totalCents: 200_00 },
  },
])('the preview of $typed shows $shows', ({ typed, shows }) => {
  expect(sampleOrder(form(typed))).toMatchObject(shows);
});

test('the rules are told in plain words', () => {
  const typed = form({
    startDate: '2026-03-01',
    minOrderCents: 150_00,
    maxRedemptions: '1',
    scope: 'products',
    channel: 'pos',
  });
  // No products are chosen yet, hence the general wording. A limit of 1 takes the singular.
  expect(couponRules(typed)).toEqual([
    'A partir de 01/03/2026',
    'Sem data para acabar',
    'Pedido mínimo de R$ 150',
    'Limitado a 1 uso',
    'Em alguns produtos',
    'Vale só no PDV (caixa da loja)',
  ]);
});
