import { expect, test } from 'vitest';
import {
  checkInstallments,
  installmentsFromPreset,
  splitInstallmentsEvenly,
  splitOpenInstallments,
} from './installments.ts';

const plan = (key: string, totalCents: number) =>
  installmentsFromPreset(key, totalCents, '2025-01-31').map((each) => [
    each.dueDate,
    each.amountCents,
    each.paid,
  ]);

test('the terms say when each part is due, and a down payment is made already', () => {
  expect(plan('e_30_60', 10_000)).toEqual([
    ['2025-01-31', 3333, true],
    ['2025-03-02', 3333, false],
    ['2025-04-01', 3334, false],
  ]);
  expect(plan('a_vista', 10_000)).toEqual([['2025-01-31', 10_000, false]]);
  expect(plan('30_60_90', 0).map(([, cents]) => cents)).toEqual([0, 0, 0]);
  expect(plan('45', 10_000)).toEqual([]);
});

test('an even split keeps days and marks, and loses no cent', () => {
  const [first, ...rest] = installmentsFromPreset('e_30_60', 900, '2025-01-31');
  const split = splitInstallmentsEvenly(
    [first, ...rest].filter((each) => !!each),
    10_001,
  );
  expect(split.map(({ amountCents }) => amountCents)).toEqual([3333, 3333, 3335]);
  expect(split[0]).toEqual({ ...first, amountCents: 3333 });
});

test('of an order, only what is still to be paid is split anew', () => {
  const paid = { dueDate: '2025-01-31', amountCents: 4000, paid: true };
  const open = { dueDate: '2025-03-02', amountCents: 3000, paid: false };
  const split = splitOpenInstallments([paid, open, open], 9001);
  expect(split.map(({ amountCents }) => amountCents)).toEqual([4000, 2500, 2501]);
});

test.each([
  [[], 0, { ok: true, problem: null, differenceCents: 0 }],
  [[5000], 0, { ok: false, problem: 'empty_total', differenceCents: 5000 }],
  [[5000, 0], 10_000, { ok: false, problem: 'zero_amount' }],
  [[5000, 4000], 10_000, { ok: false, problem: 'sum_mismatch', differenceCents: -1000 }],
  [[5000, 5000], 10_000, { ok: true, problem: null, sumCents: 10_000 }],
])('installments of %j against %d', (amounts, totalCents, expected) => {
  const installments = amounts.map((amountCents) => ({ amountCents }));
  expect(checkInstallments(installments, totalCents)).toMatchObject(expected);
});
