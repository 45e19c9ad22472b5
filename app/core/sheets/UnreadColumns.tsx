import type { SheetRow } from './csv.ts';

/** The titles of the columns that hold something, but at none of the places that are read. */
export function unreadColumns(
  [titles, ...rows]: readonly SheetRow[],
  places: readonly number[],
): string[] {
  const isUnread = (title: string, at: number) =>
    title !== '' && !places.includes(at) && rows.some(({ cells }) => cells[at]);
  return titles?.cells.filter(isUnread) ?? [];
}

/** Names what stays behind in the file: nobody should take it for kept. */
export function UnreadColumns({ titles }: { titles: readonly string[] }) {
  if (titles.length === 0) return null;
  return (
    <p className="text-label font-medium wrap-anywhere text-warning">
      Fora da importação: {titles.join(', ')}.
    </p>
  );
}
