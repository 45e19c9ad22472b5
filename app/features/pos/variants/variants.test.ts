/*
 * Checks two things the variant picker relies on: which questions `variantChoices` derives from a
 * product's options, and which swatch and mark tone a colour name leads to. The questions are
 * compared as the text a user would read, so group order, value order and wording are tested
 * together.
 */
import { askToChoose } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { inOptions, legging } from '../testing/counter.ts';
import { colorHex } from './colorNames.ts';
import { colorSwatch, isLightColor } from './colorSwatch.ts';
import { variantChoices } from './variantChoice.ts';

// Colour is asked before size even where the store lists size first, and sizes are sorted while
// other values keep their order. "P" beside "P / Azul" has too few values for two options, so the
// whole variants become the choices.
test.each([
  {
    options: ['Tamanho', 'Cor'],
    names: ['M / Preto', 'P / Preto', 'P / Azul/Branco'],
    asked: ['Escolha a cor: Preto, Azul/Branco', 'Escolha o tamanho: P, M'],
  },
  { options: ['Tamanho'], names: ['37/38', '35/36'], asked: ['Escolha o tamanho: 35/36, 37/38'] },
  { options: ['Sabor'], names: ['Morango', 'Uva'], asked: ['Escolha o sabor: Morango, Uva'] },
  {
    options: ['Cores do tecido', 'Pingente', 'Letras'],
    names: ['Azul / Sol / A', 'Rosa / Lua / B'],
    asked: [
      'Escolha a cor do tecido: Azul, Rosa',
      'Escolha: Pingente: Sol, Lua',
      'Escolha a letra: A, B',
    ],
  },
  {
    options: ['Tamanho', 'Cor'],
    names: ['P', 'P / Azul'],
    asked: ['Escolha a variação: P, P / Azul'],
  },
  { options: ['Cor'], names: ['Azul'], asked: ['Escolha a cor: Azul'] },
])('of $options one chooses $asked', ({ options, names, asked }) => {
  const stocks = Object.fromEntries(names.map((name) => [name, 1]));
  const ask = (more: object) =>
    variantChoices({ ...legging, ...inOptions(options, stocks), ...more }).groups.map(
      (group) => `${askToChoose(group.label)}: ${group.values.join(', ')}`,
    );
  // The fallback group holds variant ids, so names can be expected here just because the test data
  // uses them as ids.
  expect(ask({})).toEqual(asked);
  // Product lists saved by older versions of the app have no option names.
  expect(ask({ optionNames: undefined })).toEqual([`Escolha a variação: ${names.join(', ')}`]);
});

// "Pretas" is reduced to "preto"; in "Grafite/Preto" the slash becomes a space and the leftmost
// match wins. "constructor" would find something if the colours were looked up in a plain object.
test.each([
  ['Azul-Marinho', '#1C2A4F'],
  ['Pretas', '#141418'],
  ['Vermelha Escura', '#D12F2F'],
  ['Verde Água Claro', '#8DD7C6'],
  ['Prateado', '#C6C7CC'],
  ['Grafite/Preto', '#44444C'],
  ['Jeans', '#4A6EA2'],
  ['Estampa Floral', 'conic-gradient(from 45deg, #F09BC0, #98DEBF, #F6C6D8, #2D9C5A, #F09BC0)'],
  ['Xadrez', undefined],
  ['constructor', undefined],
  ['', undefined],
])('%s looks like %s', (name, swatch) => {
  expect(colorSwatch(name)).toBe(swatch);
});

// The names are compared in the order of `colorHex`, so moving or adding a light colour there
// changes this list.
test('marks are dark on light colours only', () => {
  const light = [...colorHex].filter(([, color]) => isLightColor(color));
  expect(light.map(([name]) => name)).toEqual([
    ...['branco', 'off white', 'offwhite', 'gelo', 'creme', 'bege', 'nude', 'areia', 'amarelo'],
    ...['pessego', 'rosa bebe', 'rosa claro', 'rose', 'azul bebe', 'tiffany', 'verde menta'],
    ...['menta', 'verde agua', 'cinza claro', 'prata'],
  ]);
  expect(isLightColor('conic-gradient(#FFFFFF, #FFFFFF)')).toBe(false);
});
