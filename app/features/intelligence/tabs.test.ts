/*
 * Checks how tabs and periods are read from the URL, and that links leave out defaults.
 */
import { expect, test } from 'vitest';
import { intelligenceHref, parseIntelligenceDays, parseIntelligenceTab } from './tabs.ts';

test.each([
  { address: null, tab: 'visao' },
  { address: 'Matriz', tab: 'matriz' },
  { address: 'pares', tab: 'juntos' },
  { address: 'constructor', tab: 'visao' },
])('$address opens $tab', ({ address, tab }) => {
  expect(parseIntelligenceTab(address)).toBe(tab);
});

test('only periods that are offered are taken from the address', () => {
  // 45 is not an offered period and null becomes 0 as a number, so both fall back to 90.
  expect(['60', '45', null].map((text) => parseIntelligenceDays(text, 90))).toEqual([60, 90, 90]);
});

test('links name no more than they must', () => {
  expect(intelligenceHref('visao')).toBe('/inteligencia');
  // A null parameter is dropped from the link.
  expect(intelligenceHref('estoque', { filtro: 'parados', dias: null })).toBe(
    '/inteligencia?aba=estoque&filtro=parados',
  );
});
