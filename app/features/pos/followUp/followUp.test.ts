import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anItem, anOrder, aPayment } from '#features/orders/shared/testing.ts';
import { customLine } from '../cart/lines.ts';
import { emptySale, type Sale } from '../cart/sale.ts';
import {
  differenceOf,
  effectOfSame,
  type FollowUp,
  followUpPath,
  followUpTitle,
  isNeeded,
  leftOf,
} from './followUp.ts';

const bag = anItem({ name: 'Bolsa', variantName: null, quantity: 1 });
const cap = { ...bag, id: 'cap', name: 'Boné' };
const bagLine = customLine('Bolsa', 139_90, 1);
const capLine = customLine('Boné', 69_90, 1);

const isDone = (followUp: FollowUp, order: Order) => !isNeeded(leftOf(followUp, order));

const compare = (sale: Partial<Sale>, order: Parameters<typeof anOrder>[0]) =>
  differenceOf(
    'store',
    { ...emptySale, lines: [bagLine, capLine], ...sale },
    anOrder({ items: [bag], discountCents: 0, deliveryFeeCents: 0, ...order }),
    {},
  );

test.each<{ what: string; sale: Partial<Sale>; order?: object; rest: Partial<Sale> }>([
  {
    what: 'a percentage',
    sale: { discount: { type: 'percent', value: 10 } },
    order: { discountCents: 13_99 },
    rest: { discount: { type: 'percent', value: 10 } },
  },
  {
    what: 'no amount that the order has',
    sale: { discount: { type: 'fixed', value: 15_00 } },
    order: { discountCents: 15_00 },
    rest: { discount: null },
  },
  {
    what: 'an amount that was given since',
    sale: { discount: { type: 'fixed', value: 15_00 } },
    rest: { discount: { type: 'fixed', value: 15_00 } },
  },
  {
    what: 'a coupon that takes something off the rest too',
    sale: { couponCode: 'DEZ', couponDiscountCents: 20_98 },
    order: { couponCode: 'DEZ', couponDiscountCents: 13_99 },
    rest: { couponCode: 'DEZ', couponDiscountCents: 6_99 },
  },
  {
    what: 'no coupon that is used up',
    sale: { couponCode: 'MENOS15', couponDiscountCents: 15_00 },
    order: { couponCode: 'MENOS15', couponDiscountCents: 15_00 },
    rest: { couponCode: null, couponDiscountCents: 0 },
  },
  {
    what: 'the way to the customer, but no second freight',
    sale: { deliveryType: 'delivery', deliveryFeeCents: 12_00 },
    order: { deliveryFeeCents: 12_00 },
    rest: { deliveryType: 'delivery', deliveryFeeCents: 0 },
  },
])('what was added to a booked sale keeps $what', ({ sale, order = {}, rest }) => {
  expect(compare(sale, order).rest).toMatchObject({ lines: [capLine], ...rest });
});

test('what is to be returned or noted stays until all of it is', () => {
  const items = [{ ...bag, quantity: 2 }, cap];
  const order = anOrder({
    items,
    totalCents: 349_70,
    paidCents: 0,
    payments: [],
  });
  const sale = { ...emptySale, lines: [bagLine] };
  const { followUp, rest } = differenceOf('store', sale, order, {
    payments: [{ method: 'cash', amountCents: 139_90 }],
  });
  expect(rest.lines).toEqual([]);
  expect(followUp.surplus.map(({ label }) => label)).toEqual(['1x Bolsa', '1x Boné']);

  const returned = items.map((each) => ({ ...each, returnedQty: 1 }));
  expect(isDone(followUp, { ...order, paidCents: 139_90 })).toBe(false);
  expect(isDone(followUp, { ...order, items: returned })).toBe(false);
  expect(isDone(followUp, { ...order, items: returned, paidCents: 139_90 })).toBe(true);
});

test.each([
  { what: 'an order to prepare', isConditional: false, action: 'receber' },
  { what: 'a lent bag', isConditional: true, action: 'fechar' },
])('$what whose goods were sold since is to be completed', ({ isConditional, action }) => {
  const unpaid = { totalCents: 139_90, paidCents: 0, payments: [] };
  const order = anOrder({ status: 'open', isConditional, items: [bag], ...unpaid });
  const sale = { ...emptySale, lines: [bagLine] };
  const sent = { payments: [{ method: 'cash', amountCents: 139_90 }], complete: true } as const;
  const { followUp } = differenceOf('store', sale, order, sent);
  expect(followUpTitle(followUp)).toMatch(/^Falta anotar R\$\s139,90 e concluir$/);
  expect(followUpPath(followUp, order)).toContain(`acao=${action}`);
  const paid = { ...order, paidCents: 139_90 };
  expect(isDone(followUp, paid)).toBe(false);
  expect(isDone(followUp, { ...paid, status: 'completed' })).toBe(true);
});

const soldBag = { ...bag, unitPriceCents: 139_90 };
const onCredit = aPayment({ method: 'store_credit', label: 'Fiado', amountCents: 139_90 });

test.each<{ what: string; sale?: Partial<Sale>; order?: Partial<Order>; told: RegExp | null }>([
  { what: 'nothing else', told: null },
  {
    what: 'another way of payment',
    order: { payments: [onCredit] },
    told: /registrada em Fiado: se/,
  },
  {
    what: 'a lower price now',
    sale: { lines: [{ ...bagLine, unitPriceCents: 120_00 }, capLine] },
    told: /registrada com R\$\s19,90 a mais do que agora/,
  },
  {
    what: 'a discount for the rest alone',
    sale: { discount: { type: 'percent', value: 10 } },
    told: /com R\$\s13,99 a mais/,
  },
  {
    what: 'a piece too many, which is told by itself',
    sale: { lines: [bagLine] },
    order: {
      items: [soldBag, { ...soldBag, id: 'cap', name: 'Boné', unitPriceCents: 69_90 }],
      subtotalCents: 209_80,
      totalCents: 209_80,
    },
    told: null,
  },
  {
    what: 'the dearer one of two products with one name',
    sale: { lines: [bagLine] },
    order: {
      items: [{ ...soldBag, id: 'small', unitPriceCents: 69_90 }, soldBag],
      subtotalCents: 209_80,
      totalCents: 209_80,
    },
    told: null,
  },
])('the question tells $what', ({ sale, order, told }) => {
  const booked = { items: [soldBag], subtotalCents: 139_90, totalCents: 139_90 };
  const cart = { ...emptySale, lines: [bagLine, capLine], ...sale };
  const sent = { payments: [{ method: 'cash', amountCents: 209_80 }] } as const;
  const text = effectOfSame(differenceOf('store', cart, anOrder({ ...booked, ...order }), sent));
  if (told) expect(text).toMatch(told);
  else expect(text).not.toContain('Ela foi registrada');
});

test('of an order that was canceled meanwhile, everything is still to be sold', () => {
  const sale = { ...emptySale, id: 'cart', lines: [bagLine, capLine] };
  const order = anOrder({ status: 'canceled', items: [bag] });
  const { rest, followUp } = differenceOf('store', sale, order, { complete: true });
  expect(rest).toMatchObject({ id: null, lines: [bagLine, capLine] });
  expect(isNeeded(followUp)).toBe(false);
});
