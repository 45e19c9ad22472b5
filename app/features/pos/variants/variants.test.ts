import type { PosVariant } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { colorHex } from './colorNames.ts';
import { colorSwatch, isLightColor } from './colorSwatch.ts';
import { sortSizes } from './sizes.ts';
import { variantDimensions } from './variantDimensions.ts';
import { variantDisplayName } from './variantDisplayName.ts';

const named = (names: string[]): PosVariant[] =>
  names.map((name) => ({
    id: name,
    name,
    sku: null,
    barcode: null,
    priceCents: null,
    costCents: null,
    stock: 1,
  }));

test.each([
  {
    names: ['Preto / P', 'Preto / M', 'Branco / P', 'Branco / M'],
    found: { Cor: ['Preto', 'Branco'], Tamanho: ['P', 'M'] },
  },
  { names: ['M/Azul', 'P/Azul'], found: { Cor: ['Azul'], Tamanho: ['P', 'M'] } },
  { names: ['M', 'P', 'GG', 'G'], found: { Tamanho: ['P', 'M', 'G', 'GG'] } },
  { names: ['38', '36', '37,5'], found: { Tamanho: ['36', '37,5', '38'] } },
  {
    names: ['Azul / Algodão', 'Rosa / Algodão', 'Azul / Linho'],
    found: { Cor: ['Azul', 'Rosa'], 'Opção 2': ['Algodão', 'Linho'] },
  },
  {
    names: ['Azul', 'Listrado', 'Xadrez', 'Poá'],
    found: { Opção: ['Azul', 'Listrado', 'Xadrez', 'Poá'] },
  },
  {
    names: ['Azul', 'Verde', 'Xadrez', 'Poá'],
    found: { Cor: ['Azul', 'Verde', 'Xadrez', 'Poá'] },
  },
  { names: ['P / Preto', 'P / preto'], found: undefined },
  { names: ['Preto', 'Preto / P'], found: undefined },
  { names: [' / '], found: undefined },
  { names: [], found: undefined },
])('the choices in $names', ({ names, found }) => {
  const dims = variantDimensions(named(names))?.dims;
  expect(dims?.map(({ label, values }) => [label, values])).toEqual(found && Object.entries(found));
});

test('sizes: letters, numbers, ages, one size, anything else', () => {
  const sizes = [
    'Listrado',
    'Único',
    '12 meses',
    '4 anos',
    '7,5',
    'G1',
    'Tam. GG',
    'tamanho p',
    'RN',
  ];
  expect(sortSizes(sizes)).toEqual([
    ...['RN', 'tamanho p', 'Tam. GG', 'G1', '4 anos', '7,5', '12 meses', 'Único', 'Listrado'],
  ]);
});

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

test('marks are dark on light colours only', () => {
  const light = [...colorHex].filter(([, color]) => isLightColor(color));
  expect(light.map(([name]) => name)).toEqual([
    ...['branco', 'off white', 'offwhite', 'gelo', 'creme', 'bege', 'nude', 'areia', 'amarelo'],
    ...['pessego', 'rosa bebe', 'rosa claro', 'rose', 'azul bebe', 'tiffany', 'verde menta'],
    ...['menta', 'verde agua', 'cinza claro', 'prata'],
  ]);
  expect(isLightColor('conic-gradient(#FFFFFF, #FFFFFF)')).toBe(false);
});

test.each([
  ['M', 'Tam. M'],
  ['38', 'Tam. 38'],
  ['Preto / M', 'Preto · M'],
  ['Único', 'Único'],
  ['', undefined],
  [null, undefined],
])('the variant %s is called %s', (name, called) => {
  expect(variantDisplayName(name)).toBe(called);
});
