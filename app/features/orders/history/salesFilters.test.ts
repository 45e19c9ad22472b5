import type { OrderListItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder } from '../shared/testing.ts';
import {
  allSales,
  countFilters,
  groupByDay,
  readSalesFilters,
  salesDays,
  salesQuery,
  writeSalesFilters,
} from './salesFilters.ts';

const zone = 'America/Sao_Paulo';
const today = '2025-03-05';

test('an address says what the history shows, and nothing more', () => {
  const link = 'periodo=custom&de=2025-03-01&ate=2025-03-31&situacao=completed';
  const filters = readSalesFilters(new URLSearchParams(link));
  expect(new URLSearchParams(writeSalesFilters(filters)).toString()).toBe(link);
  expect(countFilters(filters)).toBe(2);
  expect(salesQuery({ ...filters, seller: 'bia' }, { today, search: '', seesAll: false })).toEqual({
    sort: 'recent',
    from: '2025-03-01',
    to: '2025-03-31',
    status: 'completed',
  });
  expect(writeSalesFilters(allSales)).toEqual({});
});

test.each([
  'periodo=constructor',
  'situacao=foo&vendedor=abc&pagamento=foo',
  'periodo=custom&de=2026-13-40&ate=2026-01-01',
  'periodo=custom&de=2026-02-01&ate=2026-01-01',
])('what nobody knows in "%s" filters nothing', (link) => {
  expect(readSalesFilters(new URLSearchParams(link))).toEqual(allSales);
});

test.each([
  { period: 'all', days: undefined },
  { period: 'custom', days: undefined },
  { period: 'today', days: { from: '2025-03-05', to: '2025-03-05' } },
  { period: '7d', days: { from: '2025-02-27', to: '2025-03-05' } },
  { period: 'last_month', days: { from: '2025-02-01', to: '2025-02-28' } },
] as const)('$period runs over $days', ({ period, days }) => {
  expect(salesDays({ ...allSales, period }, today)).toEqual(days);
});

test('a sale belongs to the day on which it ended, and canceled or returned ones count for nothing', () => {
  const sale = (change: Partial<OrderListItem>): OrderListItem => ({
    ...anOrder(),
    itemsPreview: '',
    paymentMethods: [],
    ...change,
  });
  const days = groupByDay(
    [
      sale({ id: 'a', completedAt: '2025-03-05T02:30:00Z', totalCents: 50_00 }),
      sale({ id: 'b', completedAt: '2025-03-05T02:45:00Z', totalCents: 20_00 }),
      sale({
        id: 'd',
        completedAt: '2025-03-05T02:50:00Z',
        totalCents: 30_00,
        returnedCents: 30_00,
        isUndone: true,
      }),
      sale({ id: 'c', status: 'canceled', completedAt: null, createdAt: '2025-03-04T02:00:00Z' }),
    ],
    zone,
  );
  expect(days.map(({ orders, ...day }) => ({ ...day, ids: orders.map(({ id }) => id) }))).toEqual([
    { day: '2025-03-04', count: 2, totalCents: 70_00, ids: ['d', 'b', 'a'] },
    { day: '2025-03-03', count: 0, totalCents: 0, ids: ['c'] },
  ]);
});
