/*
 * Tests how the purchase filters are read from the URL and turned into days.
 */
import { expect, test } from 'vitest';
import { daysOfPeriod, readPurchaseFilters } from './purchaseFilters.ts';

// Both ends of a period are included: from 2024-12-16 to 2025-03-15 is 16 + 31 + 28 + 15 = 90
// days. The row for January checks the step back into the previous year.
test.each([
  { period: 'all', today: '2025-03-15', days: {} },
  { period: 'month', today: '2025-03-15', days: { from: '2025-03-01', to: '2025-03-15' } },
  { period: 'last_month', today: '2025-03-15', days: { from: '2025-02-01', to: '2025-02-28' } },
  { period: 'last_month', today: '2025-01-31', days: { from: '2024-12-01', to: '2024-12-31' } },
  { period: '90d', today: '2025-03-15', days: { from: '2024-12-16', to: '2025-03-15' } },
] as const)('$period on $today', ({ period, today, days }) => {
  expect(daysOfPeriod(period, today)).toEqual(days);
});

test('an address that asks for unknown things asks for everything', () => {
  const params = new URLSearchParams({
    situacao: 'lost',
    periodo: 'year',
    fornecedor: '../products/1',
  });
  expect(readPurchaseFilters(params)).toEqual({
    status: undefined,
    period: 'all',
    supplierId: undefined,
  });
});
