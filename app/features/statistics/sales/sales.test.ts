/*
 * Checks the pure helpers behind the sales charts: interval choice, bucket titles, the hours of
 * the heat map and its colour steps. No component is rendered.
 */
import { expect, test } from 'vitest';
import { heatStep } from '../shared/chartColors.ts';
import { bucketTitle, granularityOptions } from './buckets.ts';
import { heatmapHours } from './peakHours.ts';

// The cases sit at the limits: 2 days fit both hours and days, 13 and 59 fall just short of weeks
// and months, and 93 is the first length without days.
test.each([
  { days: 1, offered: ['hour'] },
  { days: 2, offered: ['hour', 'day'] },
  { days: 13, offered: ['day'] },
  { days: 59, offered: ['day', 'week'] },
  { days: 92, offered: ['day', 'week', 'month'] },
  { days: 93, offered: ['week', 'month'] },
])('$days days are divided by $offered', ({ days, offered }) => {
  expect(granularityOptions(days)).toEqual(offered);
});

test.each([
  { key: '2024-03-05T14', granularity: 'hour', title: 'Ter, 05/03 · 14h–15h' },
  { key: '2024-03-05', granularity: 'day', title: 'terça-feira, 05/03' },
  { key: '2024-03-04', granularity: 'week', title: 'Semana de 04/03' },
  { key: '2025-03', granularity: 'month', title: 'março de 2025' },
] as const)('$key is called "$title"', ({ key, granularity, title }) => {
  expect(bucketTitle(key, granularity)).toBe(title);
});

// The sale at 22h moves the end from 20 to 22, and 8 to 22 makes 15 hours.
test('a late sale widens the heat map, an hour without sales does not', () => {
  const at = (hour: number, salesCount: number) => ({
    weekday: 5,
    hour,
    salesCount,
    revenueCents: 0,
  });
  const hours = heatmapHours([at(22, 1), at(3, 0)]);
  expect([hours[0], hours.at(-1), hours.length]).toEqual([8, 22, 15]);
  expect([1, 20, 21, 99, 100].map((value) => heatStep(value, 100))).toEqual([0, 0, 1, 4, 4]);
});
