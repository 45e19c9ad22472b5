/*
 * Checks how a conditional order is settled once the customer has chosen what to keep. The first
 * and last tests share one order, part of which came back earlier; the others build their own to
 * isolate units, discounts and coupons. Each call passes a map from item id to the quantity coming
 * back now.
 */
import { goodsLabel } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anItem, anOrder } from '../../shared/testing.ts';
import { fullReturnQuantities, openItems, returnedItemsToSend } from '../returns/returned.ts';
import { closingTotals } from './closingTotals.ts';

/**
 * Still open are 2 of `top` (3 less 1) and 1 of `saia`, so 3 pieces. `back` has already returned
 * in full and must not count in either list.
 */
const bag = anOrder({
  deliveryFeeCents: 8_00,
  items: [
    anItem({ id: 'top', quantity: 3, returnedQty: 1, unitPriceCents: 49_90 }),
    anItem({ id: 'saia', quantity: 1, returnedQty: 0, unitPriceCents: 100_00 }),
    anItem({ id: 'back', quantity: 1, returnedQty: 1 }),
  ],
});

const pieces = (quantity: number) => [{ quantity, unit: 'un' }];

test('the customer pays what she keeps, and its delivery', () => {
  expect(closingTotals(bag, {})).toMatchObject({
    keptGoods: pieces(3),
    returnedGoods: [],
    amountCents: 2 * 49_90 + 100_00 + 8_00,
  });
  // One `top` goes back: 49,90 + 100,00 + 8,00 = 157,90. The delivery fee isn't reduced by a
  // partial return.
  expect(closingTotals(bag, { top: 1 })).toMatchObject({
    keptGoods: pieces(2),
    returnedGoods: pieces(1),
    amountCents: 157_90,
  });
});

test('kilos are not added to pieces', () => {
  const cheese = anItem({ id: 'cheese', quantity: 0.5, unit: 'kg' });
  const { keptGoods, returnedGoods } = closingTotals(
    anOrder({ items: [anItem({ quantity: 3 }), cheese] }),
    { item: 1, cheese: 0.2 },
  );
  expect([keptGoods, returnedGoods].map(goodsLabel)).toEqual([
    '2 peças e 0,3 kg',
    '1 peça e 0,2 kg',
  ]);
});

test('the discount that she has in writing stays with the pieces that she keeps', () => {
  // The discount is 10% of the subtotal. With 2 of 3 pieces kept, 180,00 less 18,00 leaves 162,00.
  const items = [anItem({ quantity: 3, returnedQty: 0, unitPriceCents: 90_00 })];
  const lent = anOrder({ items, subtotalCents: 270_00, discountCents: 27_00 });
  expect(closingTotals(lent, {})).toMatchObject({ amountCents: 243_00, discountCents: 27_00 });
  expect(closingTotals(lent, { item: 1 })).toMatchObject({
    amountCents: 162_00,
    discountCents: 18_00,
  });
});

test('a coupon for the dress alone stays with the dress', () => {
  const piece = { quantity: 1, returnedQty: 0, unitPriceCents: 100_00 };
  const items = [
    anItem({ ...piece, id: 'dress', couponShare: 0.5 }),
    anItem({ ...piece, id: 'skirt', couponShare: 0 }),
  ];
  // The whole 50,00 coupon belongs to the dress: keeping both costs 150,00, the dress alone 50,00
  // and the skirt alone 100,00.
  const lent = anOrder({ items, subtotalCents: 200_00, couponDiscountCents: 50_00 });
  const amounts = [{}, { skirt: 1 }, { dress: 1 }].map(
    (back) => closingTotals(lent, back).amountCents,
  );
  expect(amounts).toEqual([150_00, 50_00, 100_00]);
});

test('with everything back there is nothing to pay', () => {
  const items = openItems(bag);
  const returned = fullReturnQuantities(items);
  expect(closingTotals(bag, returned)).toMatchObject({
    keptGoods: [],
    returnedGoods: pieces(3),
    amountCents: 0,
  });
  // `back` is absent because it had nothing open to return.
  expect(returnedItemsToSend(items, returned)).toEqual([
    { orderItemId: 'top', quantity: 2 },
    { orderItemId: 'saia', quantity: 1 },
  ]);
});
