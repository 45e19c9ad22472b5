import type { BusinessHoursInterval } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  DEFAULT_BUSINESS_HOURS,
  sortBusinessHours,
  summarizeBusinessHours,
} from './businessHours.ts';

const on = (weekdays: number[], open: string, close: string): BusinessHoursInterval[] =>
  weekdays.map((weekday) => ({ weekday, open, close }));
const weekdays = [1, 2, 3, 4, 5];

test.each([
  [[], 'Sempre aberto'],
  [DEFAULT_BUSINESS_HOURS, '6 dias por semana'],
  [on(weekdays, '09:00', '18:00'), 'Seg a Sex, 9h–18h'],
  [on([0, ...weekdays, 6], '09:00', '18:00'), 'Seg a Dom, 9h–18h'],
  [on([0, 1], '10:00', '16:00'), '2 dias, 10h–16h'],
  [on([5], '22:00', '02:00'), 'Sex, 22h–2h'],
  [on([6], '09:30', '13:00'), 'Sáb, 09h30–13h'],
  [[...on(weekdays, '08:00', '12:00'), ...on(weekdays, '14:00', '18:00')], '5 dias por semana'],
  [[...on([6], '08:00', '12:00'), ...on([6], '14:00', '18:00')], '1 dia por semana'],
])('%# the week reads %s', (hours, text) => {
  expect(summarizeBusinessHours(hours)).toBe(text);
});

test('hours are kept by day and opening', () => {
  const [saturday, afternoon, morning] = [
    ...on([6], '09:00', '12:00'),
    ...on([1], '14:00', '18:00'),
    ...on([1], '08:00', '12:00'),
  ];
  const typed = [saturday, afternoon, morning].filter((interval) => interval !== undefined);
  expect(sortBusinessHours(typed)).toEqual([morning, afternoon, saturday]);
});
