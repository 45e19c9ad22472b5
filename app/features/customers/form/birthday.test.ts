/*
 * Checks that a day is limited to the length of its month, and that a birthday survives the way to
 * its stored text and back, with or without a year.
 */
import { expect, test } from 'vitest';
import { birthdayOf, daysInMonth, readBirthday, withValidDay } from './birthday.ts';

test('a day stays within its month', () => {
  const day = (typed: Parameters<typeof withValidDay>[0]) => withValidDay(typed).day;
  expect(day({ day: '31', month: '4', year: '' })).toBe('30');
  expect(day({ day: '29', month: '2', year: '1991' })).toBe('28');
  expect(daysInMonth({ month: '2', year: '1992' })).toBe(29);
});

test.each([
  { typed: { day: '5', month: '3', year: '' }, kept: '1900-03-05' },
  { typed: { day: '29', month: '2', year: '' }, kept: '1900-02-29' },
  { typed: { day: '5', month: '3', year: '1990' }, kept: '1990-03-05' },
  { typed: { day: '5', month: '3', year: '90' }, kept: undefined },
  { typed: { day: '5', month: '', year: '1990' }, kept: null },
])('$typed is kept as $kept', ({ typed, kept }) => {
  expect(birthdayOf(typed)).toBe(kept);
  // Null and undefined have no text to read back. 1900-02-29 isn't a calendar date, as 1900 was no
  // leap year, but it still reads back as 29 February without a year.
  if (kept) expect(readBirthday(kept)).toEqual(typed);
});
