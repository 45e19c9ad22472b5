import { hasText, type SheetRow } from '#core/sheets/csv.ts';
import { SheetError } from '#core/sheets/SheetError.ts';

const isWhole = (cell = '') => /^(R\$ ?)?\d+(\.\d{3})*$/.test(cell);

/**
 * Between commas a price of 89,90 falls apart into 89 and 90, and what stands behind it moves on by a cell. What may be
 * either is refused, since nobody would notice a wrong price or stock.
 */
export function rejectSplitPrices([titles, ...rows]: readonly SheetRow[], price: number) {
  const columns = titles?.cells.length ?? 0;
  const longer = rows.filter(({ cells }) => cells.length > columns);
  const hasMore = longer.some(({ cells }) => hasText(cells.slice(columns)));
  const centsOf = ({ cells }: SheetRow) =>
    cells.find((cell, at) => at > price && /^\d\d$/.test(cell) && isWhole(cells[at - 1])) ?? '';
  const areCut = (some: readonly SheetRow[]) => some.length > 0 && some.every(centsOf);

  // Some programs end each row with a comma. So does a row in two pieces whose last column is empty. Others leave out
  // empty cells: then only the digits tell cents from a stock. No stock is "05", and hardly a list has none but such as
  // 50 and 75, or 20 beside 99. One with 10, 15 and 20 has whole prices.
  const telling = rows.filter(
    ({ cells }) =>
      /\d/.test(cells[price] ?? '') && (!isWhole(cells[price]) || hasText(cells.slice(price + 1))),
  );
  const cents = telling.map(centsOf);
  const areCents =
    cents.some((each) => /^0/.test(each)) ||
    (cents.every((each) => /^9|[059]$/.test(each)) &&
      (cents.some((each) => /9/.test(each)) || cents.every((each) => /5/.test(each))));
  if (!hasMore && !areCut(longer) && !(areCut(telling) && areCents)) return;
  throw new SheetError(
    'As vírgulas dos preços se misturam com as que separam as colunas. Salve a planilha como XLSX ou separe as colunas com ponto e vírgula.',
  );
}
