/*
 * Checks the short texts for counts, days, stock coverage and signed quantities. The functions run
 * while the table is being built, so the test body only compares two finished strings.
 */
import { countLabel, withNonBreakingSpaces } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { formatCoverageDays, formatDayShort, formatSignedQty } from './texts.ts';

// The coverage rows sit around the rounding limits: 365.9 is cut to 365, which still counts as
// days, while 366 is over the limit.
test.each([
  [countLabel(-1, 'peça', 'peças'), '-1 peça'],
  [countLabel(2.25, 'peça', 'peças'), '2,25 peças'],
  [formatDayShort('2025-03-05'), withNonBreakingSpaces('5 mar')],
  [formatDayShort('2025-03-05', '2026-01-10'), withNonBreakingSpaces('5 mar 2025')],
  [formatDayShort('2025-03-05', '2025-12-31'), withNonBreakingSpaces('5 mar')],
  [formatDayShort(null), ''],
  [formatCoverageDays(0.4), 'Menos de 1 dia'],
  [formatCoverageDays(1.9), '1 dia'],
  [formatCoverageDays(365.9), '365 dias'],
  [formatCoverageDays(366), 'Mais de 1 ano'],
  [formatSignedQty(-2.5), '−2,5'],
  [formatSignedQty(0), '0'],
  [formatSignedQty(1200), '+1.200'],
])('%s is read as %s', (text, expected) => {
  expect(text).toBe(expected);
});
