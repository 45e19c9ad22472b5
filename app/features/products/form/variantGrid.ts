import { combinationsOf, maxCombinations } from '@torvi/contracts';
import { newFormVariant, type ProductFormOption, type ProductFormVariant } from './productForm.ts';

/** The name of a combination: "P / Preto". */
export const joinVariantValues = (values: readonly string[]) => values.join(' / ');

/** How many combinations the options ask for. */
export function countCombinations(options: readonly ProductFormOption[]): number {
  if (options.length === 0) return 0;
  return options.reduce((count, { values }) => count * values.length, 1);
}

interface VariantGrid {
  options: readonly ProductFormOption[];
  variants: readonly ProductFormVariant[];
}

/**
 * The rows that follow from a change of the options. While an option has no values yet, or all have
 * too many together, the rows wait: nothing typed in them is lost, and the values to come find them.
 *
 * `ownStock` is the form's `initialStock`: the very first combination takes it over.
 */
export function variantsAfterChange(
  before: VariantGrid,
  options: readonly ProductFormOption[],
  ownStock: number,
): readonly ProductFormVariant[] {
  const count = countCombinations(options);
  if (options.length > 0 && (count === 0 || count > maxCombinations)) {
    return withoutLostOptions(before, options);
  }
  const rows = regenerateVariantGrid(options, before.variants);
  const [first, ...others] = rows;
  // Pieces typed for that row stand.
  return first?.stock === 0 && isStockLeft(before.variants, rows, ownStock)
    ? [{ ...first, stock: ownStock }, ...others]
    : rows;
}

/**
 * Whether the product's own balance belongs to no row: there was none yet, or the one that had taken it
 * over goes, as when a mistyped first value is taken away.
 */
function isStockLeft(
  before: readonly ProductFormVariant[],
  after: readonly ProductFormVariant[],
  ownStock: number,
): boolean {
  const [heir] = before;
  if (!heir) return true;
  return !heir.id && heir.stock === ownStock && !after.some(({ key }) => key === heir.key);
}

/**
 * A row gives up its value of an option that has none left. It would match no other one, and whoever
 * takes the only value away mostly wants to write it anew.
 */
function withoutLostOptions(before: VariantGrid, options: readonly ProductFormOption[]) {
  const hasValues = (option: ProductFormOption) => option.values.length > 0;
  const left = new Set(options.filter(hasValues).map((option) => option.key));
  const isLeft = before.options.filter(hasValues).map((option) => left.has(option.key));
  if (!isLeft.includes(false)) return before.variants;
  return before.variants.map((row) => ({
    ...row,
    values: row.values.filter((_, at) => isLeft[at] !== false),
  }));
}

/**
 * One row per combination. A row stays with its values; when an option is added or taken away, the
 * first row that fits goes on as the new combination, with all that it had.
 */
export function regenerateVariantGrid(
  options: readonly ProductFormOption[],
  current: readonly ProductFormVariant[],
): ProductFormVariant[] {
  const combinations = combinationsOf(options.map((option) => option.values));
  const byValues = new Map(current.map((row) => [keyOf(row.values), row]));
  const free = new Set(current);

  const exact = combinations.map((values) => {
    const row = byValues.get(keyOf(values));
    return row && free.delete(row) ? row : undefined;
  });
  return combinations.map((values, at) => {
    // The same object: a large grid draws only the rows that changed.
    const same = exact[at];
    if (same) return same;
    const carried = [...free].find((row) => isCarriedOver(row.values, values));
    if (!carried) return newFormVariant(values);
    free.delete(carried);
    return { ...carried, values };
  });
}

const keyOf = (values: readonly string[]) => values.join('\0');

function isCarriedOver(from: readonly string[], to: readonly string[]): boolean {
  const [shorter, longer] = from.length < to.length ? [from, to] : [to, from];
  return shorter.length < longer.length && shorter.every((value) => longer.includes(value));
}

/** The saved combinations that a change would take away together with the pieces they have. */
export function variantsLosingStock(
  before: readonly ProductFormVariant[],
  after: readonly ProductFormVariant[],
  serverStock: ReadonlyMap<string, number>,
): ProductFormVariant[] {
  const kept = new Set(after.map((row) => row.id));
  return before.filter(({ id }) => id && !kept.has(id) && (serverStock.get(id) ?? 0) > 0);
}
