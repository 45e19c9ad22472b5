import { expect, test } from 'vitest';
import { dueLabel, entryStatusBadge, financeDayLabel } from './entryTexts.ts';
import { formatPercent } from './formatPercent.ts';

test.each([
  ['2025-03-10', '2025-03-07', 'Vence em 3 dias (10/03)', 'Seg, 10/03'],
  ['2025-03-10', '2025-03-09', 'Vence amanhã', 'Amanhã'],
  ['2025-03-10', '2025-03-10', 'Vence hoje', 'Hoje'],
  ['2025-03-10', '2025-03-11', 'Venceu ontem', 'Ontem'],
  ['2025-03-10', '2025-03-12', 'Venceu há 2 dias', 'Seg, 10/03'],
  ['2024-12-30', '2025-01-02', 'Venceu há 3 dias', 'Seg, 30/12/2024'],
])('%s, seen on %s: %s', (day, today, due, head) => {
  expect([dueLabel(day, today), financeDayLabel(day, today)]).toEqual([due, head]);
});

test('money that came in was received, and what is not due yet is still to come', () => {
  expect(entryStatusBadge('paid', 'income').label).toBe('Recebido');
  expect(entryStatusBadge('paid', 'expense').label).toBe('Pago');
  expect(entryStatusBadge('upcoming', 'expense')).toEqual({ label: 'A vencer', tone: 'info' });
});

test.each([
  [4.56, {}, '4,6%'],
  [-12.4, {}, '−12%'],
  [7, { signed: true }, '+7%'],
  [0, { signed: true }, '0%'],
  [12.345, { digits: 2 }, '12,35%'],
  [null, {}, ''],
  [Number.NaN, {}, ''],
])('%s percent with %o reads "%s"', (value, options, text) => {
  expect(formatPercent(value, options)).toBe(text);
});
