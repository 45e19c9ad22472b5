/*
 * Checks the geometry of the cashflow chart with plain numbers, without rendering anything. All
 * tests share one frame, whose expected positions can be worked out by hand.
 */
import { expect, test } from 'vitest';
import { cashflowShape } from './cashflowChart.ts';

/**
 * Leaves 120 - 10 - 10 = 100 units of height for the balances, from y = 10 down to y = 110.
 */
const frame = { width: 300, height: 120, top: 10, bottom: 10 };

test.each([
  ['all above nothing', [10_000, 40_000], [40_000, 30_000, 20_000, 10_000, 0]],
  ['all below', [-10_000, -40_000], [0, -10_000, -20_000, -30_000, -40_000]],
  ['always nothing', [0, 0], [100, 0]],
])('balances that are %s have nothing in view', (_, balances, expected) => {
  const { ticks, zeroY } = cashflowShape(balances, frame);
  expect(ticks.map(({ cents }) => cents)).toEqual(expected);
  expect(ticks.find(({ cents }) => cents === 0)?.y).toBeCloseTo(zeroY);
});

// With 40000 as the top label, 20000 lies halfway: 10 + 100 * 20000 / 40000 = 60.
test('the highest balance lies at the top, and each day has its place', () => {
  const { points, left } = cashflowShape([0, 40_000, 20_000], frame);
  expect(points.map(({ x }) => x)).toEqual([left, (left + 300) / 2, 300]);
  expect(points.map(({ y }) => Math.round(y))).toEqual([110, 10, 60]);
});

test('the longest label has its room beside the chart', () => {
  const leftOf = (cents: number) => cashflowShape([cents], frame).left;
  expect(leftOf(-500_000_00)).toBeGreaterThan(leftOf(500_000_00));
  expect(leftOf(500_000_00)).toBeGreaterThan(leftOf(500_00));
});
