import type { Product } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import type { FormDraft } from '#core/form/useForm.ts';
import { variantsFingerprint } from './payloads.ts';
import {
  type ProductFormImage,
  type ProductFormValues,
  type ProductFormVariant,
  productToForm,
} from './productForm.ts';
import { variantsAfterChange } from './variantGrid.ts';

type Grid = Pick<ProductFormValues, 'options' | 'variants'>;

/** A form over a product. */
export type ProductDraft = FormDraft<ProductFormValues>;

/**
 * Brings in what others have changed meanwhile: a purchase that came in, a size that a colleague added.
 * What the user has touched stays. To be called whenever the product is read again, and with a fresh
 * reading before a changed grid is saved, since the server takes away the combinations it is not sent.
 */
export function mergeServerChanges(
  { values, saved }: ProductDraft,
  product: Product,
): ProductDraft {
  const fresh = productToForm(product);
  return {
    saved: fresh,
    values: {
      ...mergeThreeWay(values, saved, fresh),
      ...mergedGrid(values, saved, fresh),
      images: mergedImages(values.images, saved.images, fresh.images),
    },
  };
}

function mergedImages(
  mine: ProductFormImage[],
  before: ProductFormImage[],
  fresh: ProductFormImage[],
): ProductFormImage[] {
  if (deepEqual(mine, before)) return fresh;
  const known = new Set([...before, ...mine].map((image) => image.mediaId));
  return [...mine, ...fresh.filter((image) => !known.has(image.mediaId))];
}

function mergedGrid(mine: Grid, before: ProductFormValues, fresh: ProductFormValues): Grid {
  const [mineNow, freshNow] = [variantsFingerprint(mine), variantsFingerprint(fresh)];
  const isTouched = mineNow !== variantsFingerprint(before);
  if (!isTouched || mineNow === freshNow) {
    const { options, variants } = mineNow === freshNow ? mine : fresh;
    return { options, variants };
  }

  const rowsBefore = byId(before.variants);
  const freshRows = byId(fresh.variants);
  const variants = mine.variants.map((row, at) => {
    const isHeir = at === 0 && !row.id && before.variants.length === 0;
    // Pieces were sold or came in since this row took over the product's own balance.
    if (isHeir && row.stock === before.initialStock) return { ...row, stock: fresh.initialStock };
    const [rowBefore, freshRow] = [rowsBefore.get(row.id), freshRows.get(row.id)];
    // Somebody took this combination away: saving puts it back as a new one.
    if (row.id && !freshRow) return { ...row, id: undefined, stock: 0 };
    if (!rowBefore || !freshRow) return row;
    return { ...mergeThreeWay(row, rowBefore, freshRow), key: row.key, values: row.values };
  });
  const gained = fresh.variants.filter(({ id }) => !rowsBefore.has(id));
  const grid = { options: mine.options, variants };
  return gained.length === 0 ? grid : withGainedRows(grid, before, fresh, gained);
}

const byId = (rows: readonly ProductFormVariant[]) => new Map(rows.map((row) => [row.id, row]));

/** Makes room for combinations that were added elsewhere, in a grid that the user has changed. */
function withGainedRows(mine: Grid, before: Grid, fresh: Grid, gained: ProductFormVariant[]): Grid {
  // Without options of its own the grid starts from those of the added rows.
  const base =
    mine.options.length > 0
      ? mine.options
      : fresh.options.map((option) => ({ ...option, values: [] }));
  const places = base.map((option, at) => {
    const name = before.options.find(({ key }) => key === option.key)?.name ?? option.name;
    const place = fresh.options.findIndex((each) => each.name === name);
    // Renamed elsewhere: its place tells.
    return place < 0 && base.length === fresh.options.length ? at : place;
  });
  const valuesAt = (row: ProductFormVariant, place: number) => row.values[place] ?? [];

  const options = base.map((option, at) => {
    const values = gained.flatMap((row) => valuesAt(row, places[at] ?? -1));
    return { ...option, values: [...new Set([...option.values, ...values])] };
  });
  const rows = gained.map((row) => ({
    ...row,
    values: places.flatMap((place) => valuesAt(row, place)),
  }));
  const grid = { options, variants: [...mine.variants, ...rows] };
  return { options, variants: [...variantsAfterChange(grid, options, 0)] };
}
