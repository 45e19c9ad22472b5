/*
 * Checks how variants are laid out in a grid: which option becomes the columns, which rows stay,
 * and what happens without options. Small builders fill in the fields that don't matter here, so
 * the tests state little more than option names and values.
 */
import type { ProductVariant } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { buildVariantGrid, gridCellKey } from './variantGrid.ts';

function variant(options: Record<string, string>): ProductVariant {
  // The name follows the key order of the options: Tamanho G, then Cor Preto, gives "G / Preto".
  const name = Object.values(options).join(' / ');
  const own = { sku: null, barcode: null, priceCents: null, costCents: null, minStock: null };
  return { ...own, id: name, name, options, stock: 0, isActive: true };
}
const option = (name: string, values: string[]) => ({ id: name, name, values });

test('sizes stand side by side, and rows without a variant are left out', () => {
  const grid = buildVariantGrid({
    options: [
      option('Tamanho', ['P', 'M', 'G']),
      option('Cor', ['Azul', 'Preto', 'Verde']),
      option('Tecido', []),
    ],
    variants: [
      variant({ Tamanho: 'P', Cor: 'Azul' }),
      variant({ Tamanho: 'M', Cor: 'Azul' }),
      variant({ Tamanho: 'G', Cor: 'Preto' }),
    ],
  });
  expect(grid).toMatchObject({ rowOptions: ['Cor'], colOption: 'Tamanho', cols: ['P', 'M', 'G'] });
  // Verde is an allowed value, but no variant has it, so its row is dropped.
  expect(grid.rows).toEqual(['Azul', 'Preto']);
  // The key takes the row first, although the variant's name starts with the size.
  expect(grid.cells.get(gridCellKey('Preto', 'G'))?.variant.name).toBe('G / Preto');
});

test('without a size the last option makes the columns, and without options the names do', () => {
  // Neither option counts as a size, so the last one is chosen.
  const options = [option('Cor', ['Azul']), option('Modelo', ['Slim', 'Reta'])];
  const variants = [variant({ Cor: 'Azul', Modelo: 'Reta' })];
  expect(buildVariantGrid({ options, variants }).colOption).toBe('Modelo');
  expect(buildVariantGrid({ options: [], variants })).toMatchObject({
    colOption: null,
    rows: [''],
    cols: ['Azul / Reta'],
  });
});
