/*
 * Arranges a product's variants as a table. One option is picked for the columns, the others are
 * combined into rows, and each variant is stored under a key made of its row and column text. Rows
 * and cells must build that text in the same way, or lookups find nothing. A product without
 * usable options gets one column per variant name instead.
 */
import {
  combinationsOf,
  isSizeOption,
  type Product,
  type ProductOption,
  type ProductVariant,
} from '@torvi/contracts';

interface VariantGridCell {
  variant: ProductVariant;
  row: string;
  col: string;
}

/** Table of a product's variants: sizes in columns, all other options in rows. */
export interface VariantGrid {
  rowOptions: string[];
  colOption: string | null;
  rows: string[];
  cols: string[];
  /** Cells of the table. `gridCellKey` returns their keys. */
  cells: ReadonlyMap<string, VariantGridCell>;
}

/**
 * The separator keeps pairs apart that would otherwise run together, such as "a" with "bc" and
 * "ab" with "c".
 */
export const gridCellKey = (row: string, col: string) => `${row}\u0000${col}`;

const rowText = (values: readonly string[]) => values.join(' / ');

export function buildVariantGrid({
  options: all,
  variants,
}: Pick<Product, 'options' | 'variants'>): VariantGrid {
  // An option without values could give neither columns nor combinations. Dropping it first also
  // keeps it from being picked as the last option.
  const options = all.filter(({ values }) => values.length > 0);
  const columns = options.find(({ name, values }) => isSizeOption(name, values)) ?? options.at(-1);
  if (!columns) return gridOfNames(variants);

  const rowOptions = options.filter((option) => option !== columns);
  const cells = cellsOf(variants, rowOptions, columns);
  const combinations =
    rowOptions.length > 0
      ? combinationsOf(rowOptions.map(({ values }) => values)).map(rowText)
      : [''];
  // Filtering the combinations, rather than collecting rows from the variants, keeps the order of
  // the option values.
  const rows = combinations.filter((row) =>
    columns.values.some((col) => cells.has(gridCellKey(row, col))),
  );
  // If no combination has a variant, all of them are returned, so the table keeps its rows.
  return {
    rowOptions: rowOptions.map(({ name }) => name),
    colOption: columns.name,
    rows: rows.length > 0 ? rows : combinations,
    cols: columns.values,
    cells,
  };
}

function cellsOf(
  variants: readonly ProductVariant[],
  rowOptions: readonly ProductOption[],
  columns: ProductOption,
): VariantGrid['cells'] {
  const cells = new Map<string, VariantGridCell>();
  for (const variant of variants) {
    const col = variant.options[columns.name];
    // A variant without a value for the column option has no place in the table.
    if (!col) continue;
    const row = rowText(rowOptions.map(({ name }) => variant.options[name] ?? ''));
    // If two variants share all their option values, the later one takes the cell.
    cells.set(gridCellKey(row, col), { variant, row, col });
  }
  return cells;
}

function gridOfNames(variants: readonly ProductVariant[]): VariantGrid {
  const cells = new Map(
    variants.map((variant) => [
      gridCellKey('', variant.name),
      { variant, row: '', col: variant.name },
    ]),
  );
  const cols = variants.map(({ name }) => name);
  return { rowOptions: [], colOption: null, rows: [''], cols, cells };
}
