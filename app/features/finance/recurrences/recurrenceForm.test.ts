/*
 * Tests how form values become a request, mainly the due day, the changed fields and the check of
 * the end date. The cases start from a new rent and from a saved one without a due day of its own.
 */
import type { Recurrence } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  checkRecurrenceForm,
  initialRecurrenceValues,
  type RecurrenceFormValues,
  recurrenceChanges,
  recurrenceRequest,
} from './recurrenceForm.ts';

const today = '2026-03-10';
const rent = {
  ...initialRecurrenceValues(null, today),
  description: 'Aluguel',
  amountCents: 300_000,
};
/**
 * The null `dayOfMonth` makes due dates follow the start. The cast is needed because this object
 * has only some of a recurrence's fields.
 */
const saved = { ...rent, id: 'aluguel', dayOfMonth: null, endDate: null } as unknown as Recurrence;
/**
 * Its `day` is "10", taken from the start date, as the form would show it.
 */
const began = initialRecurrenceValues(saved, today);

test.each<[string, Partial<RecurrenceFormValues>, Recurrence | null, number | null]>([
  ['a new one falls on the typed day', { day: '5' }, null, 5],
  ['0 is the first', { day: '0' }, null, 1],
  ['nothing is the first', { day: '' }, null, 1],
  ['one where nobody typed any, on that of its start', { startDate: '2027-04-15' }, null, 15],
  ['45 is the last', { day: '45' }, null, 31],
  ['weeks have no such day', { frequency: 'weekly', day: '5' }, null, null],
  ['a saved one follows its start', { day: began.day }, saved, null],
  ['until its start moves', { day: began.day, startDate: '2026-04-15' }, saved, 10],
  ['or its day', { day: '12' }, saved, 12],
])('%s', (_, typed, before, dayOfMonth) => {
  expect(recurrenceRequest({ ...rent, ...typed }, before).dayOfMonth).toBe(dayOfMonth);
});

test('a note leaves alone that another device may have paused it', () => {
  const applyToPending = true;
  expect(recurrenceChanges({ ...began, notes: 'Até o dia 5' }, began, saved)).toEqual({
    notes: 'Até o dia 5',
    applyToPending,
  });
  // The day still reads 10, but the start no longer equals the saved one. The request therefore
  // fixes the day, and null becoming 10 counts as a change.
  expect(recurrenceChanges({ ...began, startDate: '2026-04-10' }, began, saved)).toEqual({
    startDate: '2026-04-10',
    dayOfMonth: 10,
    applyToPending,
  });
});

test('it cannot end before it begins, and an income has no supplier', () => {
  expect(checkRecurrenceForm({ ...rent, endDate: '2026-03-09' }, null)).toEqual({
    endDate: 'A data final não pode ser antes do início.',
  });
  // The supplier id stays in the values on purpose, as after a switch of type in the form.
  const income = { ...rent, type: 'income', supplierId: 'vila' } as const;
  expect(recurrenceRequest(income, null).supplierId).toBeNull();
});
