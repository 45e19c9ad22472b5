/*
 * Tests how a product form that is being edited takes in changes made elsewhere. Each test
 * describes three states: the product as opened, the user's edit and the product as the server has
 * it now. `followed` runs the merge on them and returns the merged values. Rows are mostly
 * compared by name and id, because the id decides whether saving updates a variant or creates one.
 */
import type { Product } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { inSizes, savedProduct, savedVariant } from '../shared/testing.ts';
import { mergeServerChanges } from './mergeServerChanges.ts';
import { type ProductFormValues, productToForm } from './productForm.ts';
import { joinVariantValues, variantsAfterChange } from './variantGrid.ts';

/**
 * Opens a form with the product `opened`, applies the user's edit, and merges in the product that the server has now.
 */
function followed(
  opened: Product,
  edit: (form: ProductFormValues) => Partial<ProductFormValues>,
  now: Product,
): ProductFormValues {
  const saved = productToForm(opened);
  const draft = mergeServerChanges({ saved, values: { ...saved, ...edit(saved) } }, now);
  // Holds in all tests: the server's state becomes the new baseline, so what still differs from it
  // counts as the user's unsaved change.
  expect(draft.saved).toEqual(productToForm(now));
  return draft.values;
}

const image = (id: string) => ({ id, mediaId: id, url: id, thumbUrl: '' });
const rowsOf = ({ variants }: ProductFormValues) =>
  variants.map((row) => ({ name: joinVariantValues(row.values), id: row.id }));

test('what the user has not touched follows the server', () => {
  const opened = savedProduct({ costCents: 50_00, images: [image('a')] });
  // Both sides changed the name, and the user's name wins. Reversing a list of one photo changes
  // nothing, so the images count as untouched and the server's new photo arrives.
  const form = followed(
    opened,
    ({ images }) => ({ name: 'Legging preta', images: [...images].reverse() }),
    { ...opened, name: 'Legging 2', costCents: 60_00, images: [image('a'), image('b')] },
  );
  expect(form).toMatchObject({ name: 'Legging preta', costCents: 60_00 });
  expect(form.images.map(({ mediaId }) => mediaId)).toEqual(['a', 'b']);
});

const P = savedVariant('P', { stock: 3, costCents: 55_00 });
const M = savedVariant('M');
const G = savedVariant('G', { stock: 10 });
const switchOffP = ({ variants }: ProductFormValues) => ({
  variants: variants.map((row) => (row.id === P.id ? { ...row, isActive: false } : row)),
});

test('a changed grid gains the sizes and costs that came in elsewhere', () => {
  // The server lists G before M, but the merged grid must follow the user's order, with G at the
  // end. The cost of P rises from 55_00 to 60_00 here while the user switches P off, and the
  // merged row must keep both changes.
  const now = inSizes([{ ...P, costCents: 60_00, isActive: true }, G, M]);
  const form = followed(inSizes([P, M]), switchOffP, now);
  expect(rowsOf(form)).toEqual([P, M, G].map(({ id, name }) => ({ id, name })));
  expect(form.options[0]?.values).toEqual(['P', 'M', 'G']);
  expect(form.variants[0]).toMatchObject({ isActive: false, costCents: 60_00 });
});

test('an added size joins a grid that has got colours meanwhile', () => {
  // The server's new row G knows no colour. It must get "Azul" when it joins the user's grid, and
  // keep its id.
  const addColor = (form: ProductFormValues) => {
    const options = [...form.options, { key: 'new', name: 'Cor', values: ['Azul'] }];
    return { options, variants: [...variantsAfterChange(form, options, 0)] };
  };
  expect(rowsOf(followed(inSizes([P]), addColor, inSizes([P, G])))).toEqual([
    { name: 'P / Azul', id: P.id },
    { name: 'G / Azul', id: G.id },
  ]);
});

test('an added size outlives the removal of all others', () => {
  // The server's option returns with the values of the added rows only, so P stays removed.
  const form = followed(inSizes([P]), () => ({ options: [], variants: [] }), inSizes([P, G]));
  expect(rowsOf(form)).toEqual([{ name: 'G', id: G.id }]);
});

test('a piece sold while a product gets its first sizes is not there any more', () => {
  const cap = savedProduct({ stock: 12 });
  const addSize = (form: ProductFormValues) => {
    const options = [{ key: 'new', name: 'Tamanho', values: ['P', 'M'] }];
    return { options, variants: [...variantsAfterChange(form, options, form.initialStock)] };
  };
  const form = followed(cap, addSize, { ...cap, stock: 11 });
  // The first size had taken over the 12 pieces of the product. Since the user left that number
  // alone, it follows the server to 11.
  expect(form.variants.map(({ stock }) => stock)).toEqual([11, 0]);
});

test('a size that was taken away elsewhere comes back as a new one', () => {
  const form = followed(inSizes([P, M]), switchOffP, inSizes([M]));
  expect(rowsOf(form)).toEqual([
    { name: 'P', id: undefined },
    { name: 'M', id: M.id },
  ]);
  // P was opened with a stock of 3, but a variant that is created anew must not bring back the old
  // balance.
  expect(form.variants[0]?.stock).toBe(0);
});
