import { parseQty } from '#core/quantity/quantities.ts';
import { readSheetMoney } from '#core/sheets/readSheetMoney.ts';
import type { ImportColumnKey } from './importColumns.ts';

export type CellOf = (column: ImportColumnKey) => string;

export interface SheetNumbers {
  readMoney: (cell: string) => number | null;
  readStock: (cell: string) => number | null;
}

const withDecimalComma = (cell: string) => cell.replace(/,(?=\d{3}(?!\d))/g, '').replace('.', ',');

const unit = /\s*(un|und|unid|unidades?|p[cç]s?|pe[cç]as?|par|pares|kg|m|metros?|l|litros?)\.?$/i;

/**
 * By itself "4.000" is four thousand. Beside prices like 129.90 it is four, and where all numbers have three decimals,
 * "129.900" is such a price.
 */
export function numbersOf(rows: readonly CellOf[]): SheetNumbers {
  const cellsOf = (column: ImportColumnKey) => rows.map((cellOf) => cellOf(column)).filter(Boolean);
  const money = [...cellsOf('price'), ...cellsOf('cost')];
  const stock = cellsOf('stock');
  const hasThreeDecimals =
    money.some((cell) => /\d{4}\.\d{3}$/.test(cell)) ||
    (stock.length > 0 && [...money, ...stock].every((cell) => /\d\.\d{3}$/.test(cell)));
  const hasPoints = hasThreeDecimals || money.some((cell) => /\d\.(\d\d?|\d{4,})\D*$/.test(cell));
  return {
    readMoney: (cell) => readSheetMoney(hasThreeDecimals ? withDecimalComma(cell) : cell),
    readStock(cell) {
      const quantity = cell.replace(unit, '');
      return parseQty(hasPoints ? withDecimalComma(quantity) : quantity);
    },
  };
}
