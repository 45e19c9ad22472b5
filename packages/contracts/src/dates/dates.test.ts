import { expect, test } from 'vitest';
import { withNonBreakingSpaces } from '../format/text.ts';
import {
  addDays,
  isDayKey,
  localDayKey,
  mondayOf,
  startOfDayInZone,
  weekdayIndex,
  zoneOffsetMinutes,
} from './days.ts';
import {
  formatDate,
  formatDateTime,
  formatDayMonthLong,
  formatMonthYear,
  formatRelativeTime,
  formatTime,
} from './format.ts';
import { isMonth, monthRange, shiftMonth } from './months.ts';
import { WEEKDAY_LONG } from './names.ts';
import { type PeriodPreset, periodBounds, periodRangeLabel, periodToQuery } from './periods.ts';

const saoPaulo = 'America/Sao_Paulo';

test.each([
  [saoPaulo, -180],
  ['America/Manaus', -240],
  ['America/Noronha', -120],
  ['UTC', 0],
])('%s is %i minutes from UTC', (zone, minutes) => {
  expect(zoneOffsetMinutes('2024-06-01T12:00:00.999Z', zone)).toBe(minutes);
});

test('a day ends at the midnight of the store', () => {
  expect(localDayKey('2024-03-05T02:59:59Z', saoPaulo)).toBe('2024-03-04');
  expect(localDayKey('2024-03-05T03:00:00Z', saoPaulo)).toBe('2024-03-05');
  expect(startOfDayInZone('2024-03-05', 'America/Manaus')).toBe(Date.parse('2024-03-05T04:00Z'));
});

test.each([
  ['2024-02-28', 1, '2024-02-29'],
  ['2023-03-01', -1, '2023-02-28'],
  ['2024-12-31', 1, '2025-01-01'],
  ['2024-12-31', -365, '2024-01-01'],
])('%s plus %i days is %s', (day, count, later) => {
  expect(addDays(day, count)).toBe(later);
});

test('a week goes from Monday to Sunday', () => {
  expect(['2024-03-04', '2024-03-10', '2024-03-11'].map(mondayOf)).toEqual([
    '2024-03-04',
    '2024-03-04',
    '2024-03-11',
  ]);
});

test('only days that the calendar has are days', () => {
  expect(['2024-02-29', '2025-12-31'].filter(isDayKey)).toHaveLength(2);
  const others = ['2025-02-29', '2025-04-31', '2025-13-01', '2025-01-00', '2024-2-5', '', null];
  expect(others.filter(isDayKey)).toEqual([]);
});

test('days and months are called by their names', () => {
  expect(formatDayMonthLong('2025-03-05')).toBe('5 de março');
  expect(['2025-03', '2025-03-31'].map(formatMonthYear)).toEqual(Array(2).fill('março de 2025'));
  expect(WEEKDAY_LONG[weekdayIndex('2025-03-05')]).toBe('quarta-feira');
});

test('instants are shown in the zone of the store', () => {
  expect(formatDate('2024-03-05T02:30:00Z')).toBe('04/03/2024');
  expect(formatDate('2024-03-05T02:30:00Z', 'UTC')).toBe('05/03/2024');
  expect(formatDateTime('2024-03-05T17:07:00Z')).toBe('05/03/2024, 14:07');
  expect(formatTime('2024-03-05T03:05:00Z')).toBe('00:05');
  expect(formatDate('')).toBe('');
});

test.each([
  { ago: 44, shown: 'agora' },
  { ago: -3600, shown: 'agora' },
  { ago: 90, shown: 'há 2 min' },
  { ago: 3599, shown: 'há 60 min' },
  { ago: 3600, shown: 'há 1 h' },
  { ago: 48 * 3600 - 60, shown: 'ontem' },
  { ago: 48 * 3600, shown: 'há 2 dias' },
  { ago: 33 * 3600 - 60, zone: saoPaulo, shown: 'ontem' },
  { ago: 33 * 3600 + 60, zone: saoPaulo, shown: 'há 2 dias' },
])('$ago seconds ago reads "$shown"', ({ ago, zone, shown }) => {
  const now = Date.parse('2024-03-20T12:00Z');
  expect(formatRelativeTime(now - ago * 1000, now, zone)).toBe(withNonBreakingSpaces(shown));
});

test.each<[PeriodPreset, string, string, number, string]>([
  ['7d', '2024-03-05T12:00Z', '2024-02-28', 7, '28/02 – 05/03'],
  ['30d', '2024-03-05T12:00Z', '2024-02-05', 30, '05/02 – 05/03'],
  ['this_month', '2024-03-05T12:00Z', '2024-03-01', 5, '01/03 – 05/03'],
  ['last_month', '2024-03-05T12:00Z', '2024-02-01', 29, '01/02 – 29/02'],
  ['last_month', '2024-01-15T12:00Z', '2023-12-01', 31, '01/12 – 31/12'],
  ['90d', '2024-01-15T12:00Z', '2023-10-18', 90, '18/10/2023 – 15/01/2024'],
  ['this_year', '2024-01-01T12:00Z', '2024-01-01', 1, '01/01/2024'],
  ['today', '2024-03-05T01:30Z', '2024-03-04', 1, '04/03/2024'],
])('%s at %s starts on %s', (preset, now, from, days, label) => {
  const bounds = periodBounds({ preset }, saoPaulo, now);
  expect(bounds).toMatchObject({ from, days });
  expect(periodRangeLabel(bounds)).toBe(label);
});

test('a custom period needs a first day, and its last day is included', () => {
  const march = { preset: 'custom', from: '2024-03-01', to: '2024-03-31' } as const;
  expect(periodBounds(march, saoPaulo)).toEqual({
    from: '2024-03-01',
    lastDay: '2024-03-31',
    days: 31,
  });
  expect(periodToQuery({ preset: 'custom', from: '2024-03-01' })).toEqual({
    period: 'custom',
    from: '2024-03-01',
    to: '2024-03-01',
  });
  expect(periodToQuery({ preset: 'custom' })).toEqual({ period: '30d' });
});

test('months have their own length, and roll over the year', () => {
  expect(monthRange('2024-02')).toEqual({ from: '2024-02-01', to: '2024-02-29' });
  expect([shiftMonth('2025-01', -1), shiftMonth('2025-01', 12)]).toEqual(['2024-12', '2026-01']);
  expect(['2025-12', '2025-13', '2025-1', ''].filter(isMonth)).toEqual(['2025-12']);
});
