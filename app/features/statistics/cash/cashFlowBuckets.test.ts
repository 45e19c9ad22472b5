import { addDays } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { cashFlowBuckets } from './cashFlowBuckets.ts';

/** Returns consecutive days from a Sunday on, each with an income of R$ 2 and expenses of R$ 1. */
const days = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    date: addDays('2025-03-02', index),
    incomeCents: 2_00,
    expenseCents: 1_00,
  }));

test.each([
  { count: 62, unit: 'dia', buckets: 62, label: '02/03', title: 'domingo, 02/03', income: 2_00 },
  {
    count: 63,
    unit: 'semana',
    buckets: 10,
    label: '24/02',
    title: 'Semana de 24/02',
    income: 2_00,
  },
  { count: 181, unit: 'mês', buckets: 6, label: 'mar/25', title: 'março de 2025', income: 60_00 },
])('$count days are shown by $unit', ({ count, unit, buckets, ...first }) => {
  const flow = cashFlowBuckets(days(count));
  expect([flow.unit, flow.buckets.length]).toEqual([unit, buckets]);
  expect(flow.buckets[0]).toMatchObject({ ...first, expense: first.income / 2 });
});
