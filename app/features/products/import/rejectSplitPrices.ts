import { hasText, type SheetRow } from '#core/sheets/csv.ts';
import { SheetError } from '#core/sheets/SheetError.ts';

const isWhole = (cell = '') => /^(R\$ ?)?\d+(\.\d{3})*$/.test(cell);

/**
 * Throws if commas separate the columns and also occur in prices: then 89,90 becomes two cells, 89 and 90, and all
 * later cells move by one. Doubtful files are refused too, because nobody would notice a wrong price or stock.
 */
export function rejectSplitPrices([titles, ...rows]: readonly SheetRow[], priceColumn: number) {
  const columns = titles?.cells.length ?? 0;
  const longer = rows.filter(({ cells }) => cells.length > columns);
  const hasMore = longer.some(({ cells }) => hasText(cells.slice(columns)));
  const centsOf = ({ cells }: SheetRow) =>
    cells.find((cell, at) => at > priceColumn && /^\d\d$/.test(cell) && isWhole(cells[at - 1])) ??
    '';
  const areCut = (some: readonly SheetRow[]) => some.length > 0 && some.every(centsOf);

  // The number of cells doesn't show whether a price was split: some programs end each row with a comma, which adds a
  // cell, and a split row may lack its last cells.
  //
  // In a row without extra cells, 89 and 90 may be one price or a price and a stock. So the numbers after the price are
  // compared across all rows. They are taken for cents if one begins with 0, or if they are typical cents, such as 50
  // and 75, or 20 and 99. Numbers such as 10, 15 and 20 are taken for stocks.
  const telling = rows.filter(
    ({ cells }) =>
      /\d/.test(cells[priceColumn] ?? '') &&
      (!isWhole(cells[priceColumn]) || hasText(cells.slice(priceColumn + 1))),
  );
  const cents = telling.map(centsOf);
  const areCents =
    cents.some((each) => /^0/.test(each)) ||
    (cents.every((each) => /^9|[059]$/.test(each)) &&
      (cents.some((each) => /9/.test(each)) || cents.every((each) => /5/.test(each))));
  if (!hasMore && !areCut(longer) && !(areCut(telling) && areCents)) return;
  throw new SheetError(
    'O arquivo usa vírgula nos preços e também para separar as colunas. Salve a planilha como XLSX ou separe as colunas com ponto e vírgula.',
  );
}
