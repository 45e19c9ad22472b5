import type { Purchase, PurchaseItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { sampleItem } from '../shared/testing.ts';
import { allArrived, arrivedOf, isBooked, planReceipt, receiptNews } from './receipt.ts';

const item = (id: string, changes: Partial<PurchaseItem>): PurchaseItem => ({
  ...sampleItem,
  needsLink: false,
  id,
  ...changes,
});
const trousers = item('trousers', { quantity: 10, receivedQty: 2, landedUnitCostCents: 40_00 });
const lace = item('lace', { quantity: 2.5, unit: 'm', landedUnitCostCents: 3_33 });
const unlinked = item('unlinked', { quantity: 4, needsLink: true });
const items = [trousers, lace, unlinked];

test.each([
  {
    what: 'everything that can arrive',
    arrived: allArrived(items),
    plan: { entering: 10.5, enteringCents: 328_33, missing: 4 },
  },
  {
    what: 'a part',
    arrived: { trousers: 5 },
    plan: { entering: 3, enteringCents: 120_00, missing: 11.5 },
  },
  { what: 'nothing', arrived: {}, plan: { entering: 0, enteringCents: 0, missing: 14.5 } },
])('a receipt of $what', ({ arrived, plan }) => {
  expect(planReceipt(items, arrived)).toEqual(plan);
});

test('what was received elsewhere meanwhile is never taken back, nor is more received than bought', () => {
  expect(arrivedOf({ ...trousers, receivedQty: 8 }, { trousers: 2 })).toBe(8);
  expect(arrivedOf(trousers, { trousers: 12 })).toBe(10);
});

test.each([
  { now: 5, status: 'ordered', finish: false, booked: true },
  { now: 4, status: 'ordered', finish: false, booked: false },
  { now: 5, status: 'ordered', finish: true, booked: false },
  { now: 5, status: 'received', finish: true, booked: true },
] as const)(
  'after a lost answer, $now of 5 pieces in a purchase that is $status',
  ({ now, status, finish, booked }) => {
    const read = { status, items: [{ ...trousers, receivedQty: now }] } as Purchase;
    const sent = { items: [{ itemId: 'trousers', receivedQty: 5 }], finish };
    expect(isBooked(read, sent)).toBe(booked);
  },
);

test('a receipt that brought nothing new is not told as an end', () => {
  const result = { purchase: {} as Purchase, received: [], payablesCreated: 0 };
  expect(receiptNews(result, false).title).toBe('Recebimento encerrado.');
  expect(receiptNews(result, true)).toMatchObject({
    isNews: false,
    title: 'Nenhuma peça nova entrou',
  });
  const some = { ...result, received: [{ itemId: 'lace', quantity: 2.5 }], payablesCreated: 2 };
  expect(receiptNews(some, true)).toEqual({
    isNews: true,
    title: '2,5 peças recebidas. Estoque e custo médio atualizados.',
    description: '2 contas a pagar lançadas no Financeiro.',
  });
});
