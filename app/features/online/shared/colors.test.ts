import { expect, test } from 'vitest';
import {
  ACCENT_PALETTE,
  contrastRatio,
  darkenUntilContrast,
  formatContrastRatio,
  isHexColor,
  MIN_TEXT_CONTRAST,
  PRIMARY_PALETTE,
  readableTextColor,
} from './colors.ts';

test('contrast is measured as the eye sees it', () => {
  expect(formatContrastRatio(contrastRatio('#FFFFFF', '#0E0E14'))).toBe('19,2:1');
  expect(contrastRatio('#0a875d', '#0A875D')).toBe(1);
  // Invalid colours count as black.
  expect(contrastRatio('#abc', 'xyz')).toBe(1);
  expect([isHexColor('#0a875d'), isHexColor('#abc'), isHexColor('0A875D')]).toEqual([
    true,
    false,
    false,
  ]);
});

test('text takes the colour that stands out more', () => {
  expect(['#FFB81C', '#777777', '#141B26'].map(readableTextColor)).toEqual([
    '#0E0E14',
    '#FFFFFF',
    '#FFFFFF',
  ]);
  for (const { hex } of PRIMARY_PALETTE) {
    expect(contrastRatio('#FFFFFF', hex)).toBeGreaterThanOrEqual(MIN_TEXT_CONTRAST);
  }
  for (const { hex } of ACCENT_PALETTE) {
    expect(contrastRatio(readableTextColor(hex), hex)).toBeGreaterThanOrEqual(MIN_TEXT_CONTRAST);
  }
});

test.each([
  ['#FFB81C', '#9B6B00'],
  ['#FFFFFF', '#757575'],
  ['#FF0000', '#EB0000'],
  ['#FF7A59', '#E32D00'],
  ['#0a875d', '#0A875D'],
  ['#6D28D9', '#6D28D9'],
])('white can be read on %s once it is %s', (color, darker) => {
  expect(darkenUntilContrast(color)).toBe(darker);
});
