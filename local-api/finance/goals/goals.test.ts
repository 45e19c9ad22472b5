import {
  defaultTimeZone,
  type MonthlyGoal,
  monthOf,
  shiftMonth,
  todayInZone,
} from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { testShop } from '../../testing/testShop.ts';

const shop = testShop();
afterEach(() => void vi.useRealTimers());

test('a month has a goal while it has any target, and foresees its end while it runs', async () => {
  const call = await shop.signedIn();
  const month = monthOf(todayInZone(defaultTimeZone));
  const targets = {
    revenueCents: 5_000_000,
    profitCents: null,
    avgTicketCents: null,
    ordersCount: 300,
  };
  const none = { ...targets, revenueCents: null, ordersCount: null };
  const save = (body: object, of = month) => call<MonthlyGoal>(`PUT /finance/goals/${of}`, body);

  const { goal, orders, revenue, avgTicket, daysElapsed, daysInMonth } = (await save(targets)).body;
  expect(goal).toEqual(targets);
  expect(avgTicket.actual).toBe(Math.round(revenue.actual / orders.actual));
  expect(orders.projected).toBe(Math.round((orders.actual / daysElapsed) * daysInMonth));

  const next = (await save(targets, shiftMonth(month, 1))).body;
  expect(next).toMatchObject({ daysElapsed: 0, orders: { actual: 0, projected: null } });
  expect((await call<object[]>('GET /finance/goals')).body).toHaveLength(2);
  expect((await save(none)).body.goal).toBeNull();
  expect((await call<object[]>('GET /finance/goals')).body).toHaveLength(1);
  expect((await save(targets, '2026-13')).status).toBe(422);
});

test('the profit foreseen on the second day grows by what sales leave, and pays the rent once', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2026-01-02T10:00:00-03:00') });
  const call = await shop.newShop();
  const rent = { description: 'Aluguel', amountCents: 2_400_00, dueDate: '2026-01-05' };
  await call('POST /finance/entries', { ...rent, type: 'expense' });
  await call('POST /orders', {
    items: [{ name: 'Saia', quantity: 1, unitPriceCents: 100_00 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: 100_00 }],
  });
  const { revenue, profit } = (await call<MonthlyGoal>('GET /finance/goals/2026-01')).body;
  expect(revenue.projected).toBe(1_550_00);
  expect(profit).toEqual({ actual: 100_00 - 2_400_00, projected: 1_550_00 - 2_400_00 });
});
