import { parseQty } from '#core/quantity/quantities.ts';
import { readSheetMoney } from '#core/sheets/readSheetMoney.ts';
import type { ImportColumnKey } from './importColumns.ts';

export type CellOf = (column: ImportColumnKey) => string;

export interface SheetNumberReaders {
  readPrice: (cell: string) => number | null;
  readCost: (cell: string) => number | null;
  readStock: (cell: string) => number | null;
}

const withDecimalComma = (cell: string) => cell.replace(/,(?=\d{3}(?!\d))/g, '').replace('.', ',');

const unit = /\s*(un|und|unid|unidades?|p[cç]s?|pe[cç]as?|par|pares|kg|m|metros?|l|litros?)\.?$/i;

/**
 * Tells whether the dot in a cell must be a decimal point, as in "1299.900" and "0.500", and can't separate thousands.
 */
const hasDecimals = (cell: string) => /(^|[^\d.,])(0|\d{4,})\.\d{3}/.test(cell);

/** Returns the cells with a dot or comma between digits. Only they show how the spreadsheet writes decimals. */
const others = (cells: readonly string[]) => cells.filter((cell) => /\d[.,]\d/.test(cell));

const haveThreeDecimals = (cells: readonly string[]) =>
  cells.some(hasDecimals) && others(cells).every((cell) => /\.\d{3}\D*$/.test(cell));

/**
 * Returns functions that read the numbers of a spreadsheet. "1.299" is read as 1299, unless the numbers in its column
 * clearly have three decimals.
 *
 * For costs and stocks, the format of the prices counts too: if a price is "129.90", a stock of "4.000" is 4.
 */
export function createNumberReaders(rows: readonly CellOf[]): SheetNumberReaders {
  const cellsOf = (column: ImportColumnKey) => rows.map((cellOf) => cellOf(column)).filter(Boolean);
  const [prices, costs, stocks] = [cellsOf('price'), cellsOf('cost'), cellsOf('stock')];
  const isPriceDecimal = haveThreeDecimals(prices);
  const isCostDecimal = isPriceDecimal || haveThreeDecimals(costs);
  const readMoney = (cell: string, isDecimal: boolean) =>
    readSheetMoney(isDecimal && !cell.includes(',') ? withDecimalComma(cell) : cell);
  const hasPoints =
    isPriceDecimal ||
    (others(prices).length > 0 &&
      others(prices).every((cell) => /\.(\d\d?|\d{4,})\D*$/.test(cell)));
  const isStockDecimal = stocks.some((cell) => hasDecimals(cell) || /\.\d{4}/.test(cell));
  return {
    readPrice: (cell) => readMoney(cell, isPriceDecimal),
    readCost: (cell) => readMoney(cell, isCostDecimal),
    readStock(cell) {
      const quantity = cell.replace(unit, '');
      const isPoint = hasPoints || (isStockDecimal && !quantity.includes(','));
      return parseQty(isPoint ? withDecimalComma(quantity) : quantity);
    },
  };
}
