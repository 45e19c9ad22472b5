import type { SheetRow } from '#core/sheets/csv.ts';
import { findColumns, type ImportColumnKey, placesOf } from './importColumns.ts';

const isKnown = (title: string) => findColumns([title]).size > 0;

/** Merges two rows of titles into one, for spreadsheets in which "Preço" stands above "Custo" and "Venda". */
export function joinTitles(rows: SheetRow[]): SheetRow[] {
  const [titles, below, ...others] = rows;
  const name = findColumns(titles?.cells ?? []).get('name') ?? -1;
  if (!titles || !below || below.cells[name] || below.cells.some((cell) => /\d/.test(cell))) {
    return rows;
  }
  // A title above several columns is followed by empty cells, which belong to the same title.
  const groupOf = (at: number) =>
    titles.cells.findLastIndex((title, place) => place <= at && title !== '');
  const joined = Array.from(
    { length: Math.max(titles.cells.length, below.cells.length) },
    (_, at) => {
      const second = below.cells[at] ?? '';
      if (second === '') return titles.cells[at] ?? '';
      return isKnown(second) ? second : `${titles.cells[groupOf(at)] ?? ''} ${second}`.trim();
    },
  );
  if (!joined.some((title, at) => below.cells[at] && isKnown(title))) return rows;

  const isKnownGroup = (group: number) =>
    joined.some((title, at) => groupOf(at) === group && isKnown(title));
  const cells = joined.map((title, at) =>
    isKnownGroup(groupOf(at)) ? title : titles.cells[at] || title,
  );
  return [{ ...titles, cells }, ...others];
}

/** Finds the position of each column by its title and by the values below. */
export function detectColumns([titles, ...rows]: readonly SheetRow[]): Map<
  ImportColumnKey,
  number
> {
  const head = titles?.cells ?? [];
  const places = findColumns(head);
  const [first = -1, ...others] = [...placesOf(head, 'name'), ...placesOf(head, 'description')];
  const priced = rows.filter(({ cells }) => cells[places.get('price') ?? -1]);
  const isNumber = (text = '') => /^[\d./-]*$/.test(text);
  const numbers = priced
    .map(({ cells }) => cells[first] ?? '')
    .filter((text) => text && isNumber(text));
  if (numbers.length === 0) return places;

  // A column called "Item" or "Produto" may hold numbers, while another column holds the names. In that case, most rows
  // have a number in the first column and a text in the other. A few rows may differ, such as a total or a perfume
  // called "212".
  const name = others.find((place) => {
    const named = priced.filter(({ cells }) => cells[place]);
    const fits = ({ cells }: SheetRow) =>
      isNumber(cells[first]) && /\p{L}{2}/u.test(cells[place] ?? '');
    return named.filter(fits).length > named.length / 2;
  });
  if (name === undefined) return places;
  places.set('name', name);
  if (name === places.get('description')) places.delete('description');
  const isCount = numbers.every((text, at) => Number(text) === at + 1);
  if (!isCount && !places.has('code')) places.set('code', first);
  return places;
}
