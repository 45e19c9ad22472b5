import { combinationsOf, maxCombinations } from '@torvi/contracts';
import { newFormVariant, type ProductFormOption, type ProductFormVariant } from './productForm.ts';

/** Returns the name of a variant: "P / Preto". */
export const joinVariantValues = (values: readonly string[]) => values.join(' / ');

/** Returns the number of variants that result from the options. 0 if there are no options, or if one has no values. */
export function countCombinations(options: readonly ProductFormOption[]): number {
  if (options.length === 0) return 0;
  return options.reduce((count, { values }) => count * values.length, 1);
}

interface VariantGrid {
  options: readonly ProductFormOption[];
  variants: readonly ProductFormVariant[];
}

/**
 * Returns the variants after a change of the options. While an option has no values, or there would be too many
 * variants, the old variants stay, so that nothing typed in them is lost.
 *
 * `ownStock`: stock that was entered for the product before it had variants. The first variant takes over this stock.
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
  // The first variant gets the product's own stock, unless the user has already typed a stock for it.
  return first?.stock === 0 && isStockLeft(before.variants, rows, ownStock)
    ? [{ ...first, stock: ownStock }, ...others]
    : rows;
}

/**
 * Tells whether the product's own stock still has to be given to a variant: there were no variants yet, or the variant
 * that had taken over the stock was removed, for example because its value was mistyped.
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
 * When an option has lost its last value, removes that value from each variant. The variants are kept and get the next
 * value that the user types, because users mostly delete the only value to correct it.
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
 * Returns one variant for each combination of values. Variants whose values haven't changed are kept. When an option is
 * added or removed, the first variant that fits a new combination is reused for it, with its id, codes, prices and
 * stock.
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
    // Returned as the same object, so that a large grid re-renders only the rows that changed.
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

/** Returns the saved variants that still have stock, but would be deleted by a change. */
export function variantsLosingStock(
  before: readonly ProductFormVariant[],
  after: readonly ProductFormVariant[],
  serverStock: ReadonlyMap<string, number>,
): ProductFormVariant[] {
  const kept = new Set(after.map((row) => row.id));
  return before.filter(({ id }) => id && !kept.has(id) && (serverStock.get(id) ?? 0) > 0);
}
