import type { Product } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import type { FormDraft } from '#core/form/useForm.ts';
import { variantsFingerprint } from './payloads.ts';
import {
  type ProductFormImage,
  type ProductFormOption,
  type ProductFormValues,
  type ProductFormVariant,
  productToForm,
} from './productForm.ts';
import { variantsAfterChange } from './variantGrid.ts';

type Grid = Pick<ProductFormValues, 'options' | 'variants'>;

/** Current and saved values of the product form. The differences between them are the user's unsaved changes. */
export type ProductDraft = FormDraft<ProductFormValues>;

/**
 * Merges changes by other users into the form, such as a received purchase or a new size. The user's own changes stay.
 *
 * Call this function whenever the product has been loaded again. Before changed variants are saved, the product has to
 * be loaded and merged once more, because the server deletes variants that are missing from the request.
 */
export function mergeServerChanges(
  { values: userForm, saved: savedForm }: ProductDraft,
  product: Product,
): ProductDraft {
  const serverForm = productToForm(product);
  return {
    saved: serverForm,
    values: {
      ...mergeThreeWay(userForm, savedForm, serverForm),
      ...mergeGrids(userForm, savedForm, serverForm),
      images: mergeImages(userForm.images, savedForm.images, serverForm.images),
    },
  };
}

/**
 * Returns the server's images if the user hasn't changed any. Otherwise returns the user's images, followed by those
 * added elsewhere.
 */
function mergeImages(
  userImages: ProductFormImage[],
  savedImages: ProductFormImage[],
  serverImages: ProductFormImage[],
): ProductFormImage[] {
  if (deepEqual(userImages, savedImages)) return serverImages;
  const knownIds = new Set([...savedImages, ...userImages].map(({ mediaId }) => mediaId));
  const imagesAddedElsewhere = serverImages.filter(({ mediaId }) => !knownIds.has(mediaId));
  return [...userImages, ...imagesAddedElsewhere];
}

function mergeGrids(
  userGrid: Grid,
  savedForm: ProductFormValues,
  serverForm: ProductFormValues,
): Grid {
  const userFingerprint = variantsFingerprint(userGrid);
  if (userFingerprint === variantsFingerprint(serverForm)) return gridOf(userGrid);
  if (userFingerprint === variantsFingerprint(savedForm)) return gridOf(serverForm);

  const savedRows = byId(savedForm.variants);
  const serverRows = byId(serverForm.variants);
  const variants = userGrid.variants.map((row, index) => {
    // The first variant of a product takes over the product's own stock. That stock may have changed since the form was
    // opened, so the current value is used.
    const isFirstVariant = index === 0 && !row.id && savedForm.variants.length === 0;
    const hasProductStock = isFirstVariant && row.stock === savedForm.initialStock;
    if (hasProductStock) return { ...row, stock: serverForm.initialStock };
    return mergeRow(row, savedRows.get(row.id), serverRows.get(row.id));
  });
  const mergedGrid = { options: userGrid.options, variants };
  const rowsAddedElsewhere = serverForm.variants.filter(({ id }) => !savedRows.has(id));
  if (rowsAddedElsewhere.length === 0) return mergedGrid;
  return addRows(mergedGrid, savedForm, serverForm, rowsAddedElsewhere);
}

const gridOf = ({ options, variants }: Grid): Grid => ({ options, variants });

const byId = (rows: readonly ProductFormVariant[]) => new Map(rows.map((row) => [row.id, row]));

function mergeRow(
  userRow: ProductFormVariant,
  savedRow: ProductFormVariant | undefined,
  serverRow: ProductFormVariant | undefined,
): ProductFormVariant {
  const wasDeletedElsewhere = userRow.id !== undefined && !serverRow;
  // The variant was deleted on the server. Without its id, saving the form creates it again.
  if (wasDeletedElsewhere) return { ...userRow, id: undefined, stock: 0 };
  if (!savedRow || !serverRow) return userRow;
  const mergedRow = mergeThreeWay(userRow, savedRow, serverRow);
  return { ...mergedRow, key: userRow.key, values: userRow.values };
}

/** Adds variants that were created elsewhere to a grid whose options the user may have changed. */
function addRows(
  userGrid: Grid,
  savedGrid: Grid,
  serverGrid: Grid,
  addedRows: readonly ProductFormVariant[],
): Grid {
  // The added rows need options. If the user has removed all options, the server's options are used, but only with the
  // values that occur in the added rows.
  const optionsBefore =
    userGrid.options.length > 0
      ? userGrid.options
      : serverGrid.options.map((option) => ({ ...option, values: [] }));
  const serverIndexes = serverIndexesOf(optionsBefore, savedGrid, serverGrid);
  const valuesAt = (row: ProductFormVariant, serverIndex: number) => row.values[serverIndex] ?? [];

  const options = optionsBefore.map((option, index) => {
    const serverIndex = serverIndexes[index] ?? -1;
    const addedValues = addedRows.flatMap((row) => valuesAt(row, serverIndex));
    return { ...option, values: [...new Set([...option.values, ...addedValues])] };
  });
  const rowsInOptionOrder = addedRows.map((row) => ({
    ...row,
    values: serverIndexes.flatMap((serverIndex) => valuesAt(row, serverIndex)),
  }));
  const grid = { options, variants: [...userGrid.variants, ...rowsInOptionOrder] };
  return { options, variants: [...variantsAfterChange(grid, options, 0)] };
}

/** Returns the position of each option among the server's options. -1: the server doesn't have the option. */
function serverIndexesOf(
  options: readonly ProductFormOption[],
  savedGrid: Grid,
  serverGrid: Grid,
): number[] {
  return options.map((option, index) => {
    // The user may have renamed the option, so the server knows it by its saved name.
    const savedOption = savedGrid.options.find(({ key }) => key === option.key);
    const savedName = savedOption?.name ?? option.name;
    const indexByName = serverGrid.options.findIndex(({ name }) => name === savedName);
    // If no name matches, but the server has the same number of options, the option was probably renamed elsewhere. In
    // this case, the server's option at the same position is used.
    const wasRenamedElsewhere = indexByName < 0 && options.length === serverGrid.options.length;
    return wasRenamedElsewhere ? index : indexByName;
  });
}
