/*
 * Checks the functions that turn numbers into text and into the geometry of a sparkline, without
 * rendering anything. The expected texts use the decimal comma and the point for thousands. Paths
 * are compared as strings, so their two decimals are part of what is checked.
 */
import { describe, expect, test } from 'vitest';
import { formatDelta } from './DeltaBadge.tsx';
import { formatFigure } from './formatFigure.ts';
import { smoothPath, sparklinePoints } from './sparklineShape.ts';

// The expected minus is the typographic sign, not the hyphen of the keyboard.
test.each([
  [12.5, '+13%'],
  [4.25, '+4,3%'],
  [-0.5, '−0,5%'],
  [0, '+0%'],
])('a change of %d reads %s', (percent, text) => {
  expect(formatDelta(percent)).toBe(text);
});

// Money is given in cents. An integer that rounds to zero must lose its minus sign.
test.each([
  { value: 1234.4, format: 'integer', text: '1.234' },
  { value: -0.3, format: 'integer', text: '0' },
  { value: 2.5, format: 'decimal', text: '2,50' },
  { value: 12.34, format: 'percent', text: '12,3%' },
  { value: 12, format: 'percent', text: '12%' },
  { value: 123456.4, format: 'money', text: 'R$ 1.234,56' },
] as const)('$value as $format reads $text', ({ value, format, text }) => {
  expect(formatFigure(value, format)).toBe(text);
});

describe('the shape of a sparkline', () => {
  // Leaves an inner area of 100 by 40, so x runs from 5 to 105 and y from 5 to 45.
  const frame = { width: 110, height: 50, inset: 5 };

  test('the highest value is at the top and the last one at the right', () => {
    // NaN is dropped before the spacing is worked out, so three values share the width with gaps
    // of 50.
    expect(sparklinePoints([0, Number.NaN, 10, 5], frame)).toEqual([
      { x: 5, y: 45 },
      { x: 55, y: 5 },
      { x: 105, y: 25 },
    ]);
  });

  test('values that are all equal run at half the height, a single one stands at the left', () => {
    expect(sparklinePoints([7, 7], frame)).toEqual([
      { x: 5, y: 25 },
      { x: 105, y: 25 },
    ]);
    expect(sparklinePoints([7], frame)).toEqual([{ x: 5, y: 25 }]);
    expect(smoothPath([{ x: 5, y: 25 }])).toBe('M5.00,25.00');
  });

  test('the line is level at a peak, so that it never passes it', () => {
    const peak = [
      { x: 0, y: 30 },
      { x: 30, y: 0 },
      { x: 60, y: 30 },
    ];
    expect(smoothPath(peak)).toBe(
      'M0.00,30.00C10.00,20.00 20.00,0.00 30.00,0.00C40.00,0.00 50.00,20.00 60.00,30.00',
    );
  });

  test('a steep climb after a gentle one does not make the line dip first', () => {
    // The segments have slopes 1 and 10. Their mean, 5.5, is too steep for the first one, so the tangent between them
    // is reduced.
    const climb = [
      { x: 0, y: 0 },
      { x: 3, y: 3 },
      { x: 6, y: 33 },
    ];
    // The limit is 3 times the gentler slope of 1. That reduces 5.5 to about 2.95, which puts the
    // control point at 0.05. Unreduced, it would be at -2.5, beyond the start of the line.
    const held = (3 / Math.hypot(1, 5.5)) * 5.5;
    expect(smoothPath(climb)).toContain(` 2.00,${(3 - held).toFixed(2)} 3.00,3.00C`);
  });
});
