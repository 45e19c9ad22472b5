/*
 * Checks the filter rules and the texts of the coverage list as pure functions, with no rendering.
 * Small builders fill in the fields that a case doesn't care about. A fixed `today` keeps the date
 * texts independent of the day on which the tests run.
 */
import { type CoverageStatus, variantText } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { coverageText, salesRateText, stockoutText } from './coverageTexts.ts';
import { matchesFilter, parseStockFilter, usualFilter } from './stockFilter.ts';

/**
 * Spread into each case, so that a test names only the counts that matter to it.
 */
const none = { ruptura: 0, critico: 0, atencao: 0, ok: 0, excesso: 0 };
const lasting = (coverageDays: number | null, status: CoverageStatus = 'ok') => ({
  status,
  coverageDays,
  stockoutDate: null,
});
const ending = (stockoutDate: string | null, status: CoverageStatus = 'ok') => ({
  status,
  coverageDays: 0,
  stockoutDate,
});
/**
 * Late December puts 5 January 2027 in another year but only days ahead, so its text has no year.
 * The limit is 364 days, here 22 December 2027, so 5 January 2028 gets one.
 */
const today = '2026-12-23';

test('the list begins with what is urgent, if anything is', () => {
  expect(usualFilter({ ...none, atencao: 1, ok: 90 })).toBe('repor');
  expect(usualFilter({ ...none, ok: 90, excesso: 4 })).toBe('todas');
  expect(matchesFilter('atencao', 'repor')).toBe(true);
  expect(matchesFilter('ok', 'repor')).toBe(false);
});

// Covers case, accents and a leading space. "toString" guards against names that each JavaScript
// object inherits.
test.each([
  ['esgotados', 'ruptura'],
  [' Críticos', 'critico'],
  ['Atenção', 'atencao'],
  ['urgentes', 'repor'],
  ['capital_parado', 'parados'],
  ['toString', undefined],
  [null, undefined],
])('a link to "%s" shows %s', (text, filter) => {
  expect(parseStockFilter(text)).toBe(filter);
});

// The texts are computed while the table is built. Several rows sit at limits: 4.56 is below 10
// and keeps one decimal, 12.4 doesn't; 0.05 a day becomes 1.5 a month, while exactly 0.1 stays per
// day.
test.each([
  [coverageText(lasting(0, 'ruptura')), 'Esgotado'],
  [coverageText(lasting(null)), 'Sem venda em 30 dias'],
  [coverageText(lasting(0.4)), 'Menos de 1 dia'],
  [coverageText(lasting(1.04)), '1 dia de estoque'],
  [coverageText(lasting(4.56)), '4,6 dias de estoque'],
  [coverageText(lasting(12.4)), '12 dias de estoque'],
  [stockoutText(ending(today, 'ruptura'), today), 'Esgotado'],
  [stockoutText(ending(null), today), null],
  [stockoutText(ending('2026-12-22'), today), 'Acaba hoje'],
  [stockoutText(ending('2026-12-24'), today), 'Acaba amanhã'],
  [stockoutText(ending('2027-01-05'), today), 'Acaba em 05/01'],
  [stockoutText(ending('2028-01-05'), today), 'Acaba em 05/01/2028'],
  [salesRateText(0), 'sem venda'],
  [salesRateText(0.05), '1,5 por mês'],
  [salesRateText(0.1), '0,1 por dia'],
  [variantText('M / Azul, claro'), 'M · Azul, claro'],
  [variantText('37/38 / Areia'), '37/38 · Areia'],
  [variantText('1,5 L'), '1,5 L'],
])('%s', (text, expected) => {
  expect(text).toBe(expected);
});
