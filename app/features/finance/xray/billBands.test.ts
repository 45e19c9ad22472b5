/*
 * Checks how bills are split into bands by due date, up to which day bills are listed, and which
 * text and link each band gets. Today's date is passed in as a fixed string, so the results don't
 * depend on the clock.
 */
import type { OpenBills } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { entriesLink } from '../shared/links.ts';
import { bandOf, billBands, lastBandDay } from './billBands.ts';

test.each([
  ['2025-03-17', 'overdue'],
  ['2025-03-18', 'next7Days'],
  ['2025-03-24', 'next7Days'],
  ['2025-03-25', 'restOfMonth'],
])('on 18 March a bill of %s is in the band %s', (dueDate, band) => {
  // With 18 March as today, the week ends six days later, on the 24th. The rows sit on both sides
  // of each boundary, because both ends of the week belong to it.
  expect(bandOf(dueDate, '2025-03-18')).toBe(band);
});

test('at the end of a month the next seven days are listed into the next one', () => {
  expect(lastBandDay('2025-03-18')).toBe('2025-03-31');
  expect(lastBandDay('2025-03-30')).toBe('2025-04-05');
});

const bills: OpenBills = {
  overdue: { count: 1, amountCents: 100, oldestDueDate: '2025-03-14' },
  next7Days: { count: 0, amountCents: 0 },
  restOfMonth: { count: 0, amountCents: 0, from: '2025-03-25', to: '2025-03-31' },
  totalOpenCents: 100,
};
const shown = (open: OpenBills, today: string) =>
  billBands(open, today).map(({ range, filters }) => [range, entriesLink(filters)]);

test('each band names its days and leads to its entries', () => {
  const entries = '/financas/lancamentos?tipo=despesa&situacao';
  expect(shown(bills, '2025-03-18')).toEqual([
    ['desde 14/03', `${entries}=vencidas`],
    ['18/03 a 24/03', `${entries}=abertas&de=2025-03-18&ate=2025-03-24`],
    ['25/03 a 31/03', `${entries}=abertas&de=2025-03-25&ate=2025-03-31`],
  ]);

  // Null dates mean no overdue bill and no days left after the week, so the fallback texts appear
  // and the last link has no dates.
  const overdue = { count: 0, amountCents: 0, oldestDueDate: null };
  const restOfMonth = { count: 0, amountCents: 0, from: null, to: null };
  expect(shown({ ...bills, overdue, restOfMonth }, '2025-03-30')).toEqual([
    ['Nenhuma', `${entries}=vencidas`],
    ['30/03 a 05/04', `${entries}=abertas&de=2025-03-30&ate=2025-04-05`],
    ['Mês acabando', `${entries}=abertas`],
  ]);
});
