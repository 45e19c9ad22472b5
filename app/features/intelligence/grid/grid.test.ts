/*
 * Checks the pure helpers behind the size grid: the colour for an option name, the scope and pack
 * size read from the address, and the sentences about a suggested pack. The expected values are
 * literal, so a change of wording or colour must be made here too.
 */
import { expect, test } from 'vitest';
import { gridColorSwatch } from './ColorDot.tsx';
import { gridScopeFromParams, packSizeFromParams } from './gridScope.ts';
import { packBasisText, packText } from './packTexts.ts';

// The names vary in case, accents, hyphens and leading spaces, none of which may prevent a match.
// A name without a known colour gives undefined.
test.each([
  ['Azul marinho', '#1e2a4a'],
  ['azul bebê', '#3a6fd8'],
  ['Verde-menta', '#2f8f5b'],
  [' Off-white', '#f4f2ee'],
  ['Estampado', undefined],
])('%s is %s', (name, color) => {
  expect(gridColorSwatch(name)).toBe(color);
});

// With both ids in the address, the product wins and the category is dropped. 10 is not an offered
// size, so the usual 12 is used.
test('the address names one scope and a pack that is offered', () => {
  const params = new URLSearchParams('produto=a&categoria=b&pacote=10');
  expect(gridScopeFromParams(params)).toEqual({ productId: 'a' });
  expect(packSizeFromParams(params)).toBe(12);
});

// The quantities add up to 11, not 12, so the text must mention the total. GG has a share but no
// piece: it is missing from the list and named as left out, with singular verbs.
test('a pack is put in words, with what found no place in it', () => {
  const suggestion = {
    packSize: 12,
    optionName: 'Tamanho',
    text: '',
    lines: [
      { value: 'P', qty: 2, percent: 17 },
      { value: 'M', qty: 5, percent: 41 },
      { value: 'G', qty: 4, percent: 38 },
      { value: 'GG', qty: 0, percent: 4 },
    ],
  };
  expect(packText(suggestion)).toBe('2 P, 5 M e 4 G');
  expect(packBasisText(suggestion)).toBe(
    'A proporção segue as vendas de cada tamanho no período, 11 peças no total. GG (4%) ficou sem peça neste pacote: num pacote maior, entra.',
  );
});
