import { expect, test } from 'vitest';
import { findVariant } from './findVariant.ts';
import { readGoods } from './goodsText.ts';

test.each([
  ['CAMISETA BÁSICA AZUL MARINHO M', ['Azul marinho'], 'Azul marinho / M'],
  ['CAMISETA BÁSICA AZUL MARINHO M', ['Azul marinho', 'Azul'], 'Azul marinho / M'],
  ['CAMISETA BÁSICA AZUL-MARINHO M', ['Azul marinho', 'Azul'], 'Azul marinho / M'],
  ['CAMISETA M/C AZUL', ['Azul'], undefined],
  ['CAMISETA AZUL/PRETA M', ['Azul', 'Preto'], undefined],
  ['CAMISETA BASICA GG/AZUL', ['Azul'], undefined],
  ['CAMISETA AZUL-M', ['Azul'], 'Azul / M'],
])('%s with the colours %j names %s', (description, colors, expected) => {
  const variants = colors.map((color) => ({ name: `${color} / M` }));
  const found = findVariant({ name: 'Camiseta básica', variants }, readGoods(description));
  expect(found?.name).toBe(expected);
});
