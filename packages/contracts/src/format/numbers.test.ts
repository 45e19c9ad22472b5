import { expect, test } from 'vitest';
import { decimalText } from './numbers.ts';

test.each([
  [0, 0, 2],
  [-0.001, 0, 2],
  [1.005, 2, 2],
  [-2.5, 0, 0],
  [999.999, 0, 3],
  [999.9996, 0, 3],
  [1234567.5, 2, 2],
  [0.1 + 0.2, 0, 1],
  [1000, 0, 1],
  [99_999_999_999.99, 2, 2],
])('%s with %s to %s decimals is written as browsers do', (value, min, max) => {
  const formatter = new Intl.NumberFormat('pt-BR', {
    minimumFractionDigits: min,
    maximumFractionDigits: max,
    signDisplay: 'negative',
  });
  expect(decimalText(value, min, max)).toBe(formatter.format(value));
});
