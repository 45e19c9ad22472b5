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

/** "1299.900", "0.500" and "129.9000": no point between thousands stands there. */
const hasDecimals = (cell: string) => /(^|[^\d.,])(0|\d{4,})\.\d{3}|\.\d{4}/.test(cell);

/**
 * "1.299" is a thousand and more, unless other numbers show that the list has three decimals. Beside prices like 129.90
 * a stock of "4.000" is four.
 */
export function numbersOf(rows: readonly CellOf[]): SheetNumbers {
  const cellsOf = (column: ImportColumnKey) => rows.map((cellOf) => cellOf(column)).filter(Boolean);
  const money = [...cellsOf('price'), ...cellsOf('cost')];
  // Weights have three decimals also where prices have none.
  const isStockDecimal = cellsOf('stock').some(hasDecimals);
  const hasThreeDecimals =
    money.some(hasDecimals) || (isStockDecimal && money.every((cell) => /\d\.\d{3}$/.test(cell)));
  const hasPoints =
    hasThreeDecimals || isStockDecimal || money.some((cell) => /\d\.\d\d?\D*$/.test(cell));
  return {
    readMoney: (cell) => readSheetMoney(hasThreeDecimals ? withDecimalComma(cell) : cell),
    readStock(cell) {
      const quantity = cell.replace(unit, '');
      return parseQty(hasPoints ? withDecimalComma(quantity) : quantity);
    },
  };
}
