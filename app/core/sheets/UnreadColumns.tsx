import type { SheetRow } from './csv.ts';

/**
 * Returns the titles of columns that have content, but aren't among the imported ones. `places` holds the indexes of
 * the imported columns.
 */
export function unreadColumns(
  [titles, ...rows]: readonly SheetRow[],
  places: readonly number[],
): string[] {
  const isUnread = (title: string, at: number) =>
    title !== '' && !places.includes(at) && rows.some(({ cells }) => cells[at]);
  return titles?.cells.filter(isUnread) ?? [];
}

export function UnreadColumns({ titles }: { titles: readonly string[] }) {
  if (titles.length === 0) return null;
  return (
    <p className="text-label font-medium wrap-anywhere text-warning">
      Fora da importação: {titles.join(', ')}.
    </p>
  );
}
