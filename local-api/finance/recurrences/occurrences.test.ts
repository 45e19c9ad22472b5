/*
 * Runs one table of schedules through `occurrencesIn`. Each row replaces fields of the same
 * monthly `rent` schedule and lists the due days expected between two dates, both included.
 */
import { expect, test } from 'vitest';
import { occurrencesIn, type Schedule } from './occurrences.ts';

const rent: Schedule = {
  frequency: 'monthly',
  dayOfMonth: 31,
  startDate: '2026-01-10',
  endDate: null,
};

// With the 31st, quarters count from January. With the 5th, January 5 lies before the start on
// January 10, so they count from February: February 5, May 5, and August 5 is past the period.
test.each<[string, Partial<Schedule>, string, string, string[]]>([
  [
    'the 31st',
    {},
    '2026-01-01',
    '2026-04-30',
    ['2026-01-31', '2026-02-28', '2026-03-31', '2026-04-30'],
  ],
  ['no day before its start', { dayOfMonth: 5 }, '2026-01-01', '2026-02-28', ['2026-02-05']],
  ['the day of its start', { dayOfMonth: null }, '2026-03-01', '2026-03-31', ['2026-03-10']],
  ['no day after its end', { endDate: '2026-02-28' }, '2026-02-01', '2026-05-01', ['2026-02-28']],
  [
    'every quarter, years later',
    { frequency: 'quarterly' },
    '2028-01-01',
    '2028-08-01',
    ['2028-01-31', '2028-04-30', '2028-07-31'],
  ],
  [
    'every quarter from the first due day on',
    { frequency: 'quarterly', dayOfMonth: 5 },
    '2026-01-01',
    '2026-08-01',
    ['2026-02-05', '2026-05-05'],
  ],
  ['every week', { frequency: 'weekly' }, '2026-03-01', '2026-03-20', ['2026-03-07', '2026-03-14']],
])('%s', (_, change, from, to, days) => {
  const found = occurrencesIn({ ...rent, ...change }, from, to);
  expect(found.map(({ dueDate }) => dueDate)).toEqual(days);
});
