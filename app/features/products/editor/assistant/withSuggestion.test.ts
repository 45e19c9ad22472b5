/*
 * Checks how an AI suggestion is turned into form changes: matching categories, merging tags,
 * building variants, and leaving existing options alone. The cases call withSuggestion directly
 * with a form and two categories, then compare the changes, the marked fields and the new category
 * name.
 */
import type { ProductCategory, ProductSuggestion } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { emptyProductForm, productToForm } from '../../form/productForm.ts';
import { joinVariantValues } from '../../form/variantGrid.ts';
import { inSizes, savedVariant } from '../../shared/testing.ts';
import { withSuggestion } from './withSuggestion.ts';

/**
 * Uses the name as the id too, so the expected category ids in the table can be read directly.
 */
const category = (name: string): ProductCategory => ({
  id: name,
  name,
  color: null,
  sortOrder: 0,
  showInCatalog: true,
  isActive: true,
  productsCount: 0,
});
const categories = [category('Leggings'), category('Tops')];

// The rows cover a given id, a name that matches despite spaces and case, an unknown name, and no
// category at all. Only the unknown name comes back as newCategory.
test.each<{ suggested: ProductSuggestion; categoryId?: string; newCategory: string | null }>([
  { suggested: { categoryId: 'Tops' }, categoryId: 'Tops', newCategory: null },
  { suggested: { categoryName: ' leggings ' }, categoryId: 'Leggings', newCategory: null },
  { suggested: { categoryName: 'Praia' }, newCategory: 'Praia' },
  { suggested: {}, newCategory: null },
])('the category of $suggested', ({ suggested, categoryId, newCategory }) => {
  const applied = withSuggestion(emptyProductForm(), suggested, categories);
  expect([applied.changes.categoryId, applied.newCategory]).toEqual([categoryId, newCategory]);
  // The category may only be marked when an id was really set, so "Praia" gets no mark.
  expect(applied.fields.has('category')).toBe(categoryId !== undefined);
});

test('tags join those that are there, and the first combination takes over the stock', () => {
  const form = { ...emptyProductForm(), tags: ['verão'], initialStock: 12 };
  const { changes, fields } = withSuggestion(
    form,
    {
      name: 'Boné',
      tags: ['Verão', 'Praia '],
      variantOptions: [
        { name: 'Tamanho', values: ['P', 'p', ' ', 'M'] },
        { name: 'Cor', values: [] },
      ],
    },
    categories,
  );
  // "Verão" becomes "verão", which is already there, and "Praia " is trimmed and lowercased, so
  // two tags remain.
  expect(changes).toMatchObject({ name: 'Boné', tags: ['verão', 'praia'], aiGenerated: true });
  expect(changes.options?.map(({ name }) => name)).toEqual(['Tamanho']);
  // "p" repeats "P" and the blank value is dropped, which leaves two rows. The first takes the
  // initial stock of 12 and the other starts at 0.
  expect(changes.variants?.map((row) => [joinVariantValues(row.values), row.stock])).toEqual([
    ['P', 12],
    ['M', 0],
  ]);
  expect([...fields]).toEqual(['name', 'tags', 'variants']);
});

test('variations that are there stay as they are', () => {
  const form = productToForm(inSizes([savedVariant('P')]));
  const variantOptions = [{ name: 'Cor', values: ['Azul'] }];
  const { changes, fields } = withSuggestion(form, { variantOptions }, categories);
  // Nothing but the flag may change, because replacing the options would put the saved variants at
  // risk.
  expect(changes).toEqual({ aiGenerated: true });
  expect(fields.size).toBe(0);
});
