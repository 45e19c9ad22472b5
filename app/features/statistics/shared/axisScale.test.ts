/*
 * Checks the ends and labels of value axes for money and counts, and the text of money labels.
 * Money is in cents, so `1234_56` stands for R$ 1.234,56.
 */
import { expect, test } from 'vitest';
import { type AxisKind, axisScale, formatAxisMoney } from './axisScale.ts';

test.each<{ values: string; min: number; max: number; kind: AxisKind; ticks: number[] }>([
  {
    values: 'money up to R$ 1.234,56',
    min: 0,
    max: 1234_56,
    kind: 'money',
    ticks: [0, 500_00, 1000_00, 1500_00],
  },
  {
    values: 'money in and out',
    min: -300_00,
    max: 500_00,
    kind: 'money',
    ticks: [-400_00, -200_00, 0, 200_00, 400_00, 600_00],
  },
  {
    values: 'only losses',
    min: -80_00,
    max: -10_00,
    kind: 'money',
    ticks: [-80_00, -60_00, -40_00, -20_00, 0],
  },
  { values: 'one sale', min: 1, max: 1, kind: 'count', ticks: [0, 1] },
  {
    values: 'three sales, which have no halves',
    min: 0,
    max: 3,
    kind: 'count',
    ticks: [0, 1, 2, 3],
  },
  { values: 'ten sales', min: 0, max: 10, kind: 'count', ticks: [0, 3, 6, 9, 12] },
])('the axis of $values', ({ min, max, kind, ticks }) => {
  // The first and last labels must also be the ends of the axis, so the table needs no separate
  // columns for them.
  expect(axisScale(min, max, kind)).toEqual({ low: ticks[0], high: ticks.at(-1), ticks });
});

test('an axis without values still has a height', () => {
  // Equal ends would make a chart divide by zero when it converts values to positions, so the axis
  // spans one real.
  expect(axisScale(0, 0, 'money')).toEqual({ low: 0, high: 1_00, ticks: [0] });
});

test('amounts on an axis stay in one line', () => {
  expect([150_000, -95_000].map(formatAxisMoney)).toEqual(['R$\u00a01,5\u00a0mil', '−R$\u00a0950']);
});
