import type { PricePreviewRow } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { adviceFor, costChange, coversTargetMargin, formatCostRange } from './priceFacts.ts';
import { buildPriceRows, type PriceRow } from './priceRows.ts';

const previewRow = (changes: Partial<PricePreviewRow>): PricePreviewRow => ({
  productId: 'shirt',
  variantId: null,
  productName: 'Camiseta',
  variantName: null,
  code: 'C1',
  thumbUrl: null,
  priceSource: 'product',
  previousCostCents: 10_00,
  averageCostCents: 10_00,
  lastCostCents: 10_00,
  currentPriceCents: 25_00,
  promoPriceCents: null,
  currentMarginPercent: 50,
  suggestedPriceCents: 20_90,
  suggestedMarginPercent: 41,
  suggestionMessage: null,
  belowCost: false,
  status: 'received',
  ...changes,
});
const small = previewRow({ variantId: 'p', variantName: 'P' });
const large = previewRow({
  variantId: 'g',
  variantName: 'G',
  averageCostCents: 12_50,
  currentMarginPercent: 38,
  suggestedPriceCents: 25_90,
  suggestedMarginPercent: 42,
  status: 'expected',
});

test('variants that sell at the price of their product are one row, which pays for the dearest', () => {
  const unsuggested = previewRow({
    variantId: 'm',
    variantName: 'M',
    averageCostCents: null,
    currentMarginPercent: null,
    suggestedPriceCents: null,
    suggestionMessage: 'Informe o custo para calcular o preço sugerido.',
  });
  const [row, ...others] = buildPriceRows([unsuggested, small, large]);
  expect(others).toEqual([]);
  expect(row).toMatchObject({
    key: 'p:shirt',
    variantId: null,
    subtitle: 'Todas as variações (M, P, G)',
    average: { lowest: 10_00, highest: 12_50 },
    currentMargin: 38,
    suggested: 25_90,
    suggestedMargin: 42,
    message: null,
    forecast: true,
  });
});

test('one variant with a price of its own gives every variant its row, in the order of the products', () => {
  const own = { ...large, priceSource: 'variant' } as const;
  const cap = previewRow({ productId: 'cap', code: 'B7' });
  const rows = buildPriceRows([small, cap, own]);
  expect(rows.map(({ key, subtitle }) => [key, subtitle])).toEqual([
    ['v:shirt:p', 'P'],
    ['v:shirt:g', 'G · preço próprio'],
    ['p:cap', 'B7'],
  ]);
});

const priced = (changes: Partial<PriceRow>): PriceRow => ({
  ...(buildPriceRows([small])[0] as PriceRow),
  ...changes,
});

test.each([
  { row: { currentMargin: 39.96 }, covers: true },
  { row: { currentMargin: 39.9 }, covers: false },
  { row: { currentMargin: 80, belowCost: true }, covers: false },
  { row: { currentMargin: null }, covers: false },
])('whether $row covers a target of 40%', ({ row, covers }) => {
  expect(coversTargetMargin(priced(row), 40)).toBe(covers);
  expect(adviceFor(priced(row), 40)).toBe(covers ? null : 20_90);
});

test('costs are told as a range, and as changed when either end moved', () => {
  const range = { lowest: 10_00, highest: 12_50 };
  expect(formatCostRange(range).replace(/\s/g, ' ')).toBe('R$ 10,00 a 12,50');
  expect(costChange(priced({ average: range }))).toBe('up');
  expect(costChange(priced({ previous: range, average: { lowest: 9_00, highest: 12_50 } }))).toBe(
    'down',
  );
  expect(costChange(priced({ previous: null, average: range }))).toBeNull();
});
