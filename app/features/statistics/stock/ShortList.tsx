import { formatInteger } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { type ReactNode, useState } from 'react';

const shownAtFirst = 8;

interface ShortListProps<Row> {
  rows: readonly Row[];
  /** Of all there are. The server leaves the last ones out where they are many. */
  count: number;
  /** Explains the list at its foot. */
  note: string;
  children: (shown: readonly Row[]) => ReactNode;
}

/** The first rows of a list on a card, and on demand all of them. */
export function ShortList<Row>({ rows, count, note, children }: ShortListProps<Row>) {
  const [showsAll, setShowsAll] = useState(false);
  return (
    <>
      {children(showsAll ? rows : rows.slice(0, shownAtFirst))}
      <div className="grid justify-items-start gap-2 border-t border-line px-4 py-3 sm:px-5">
        {rows.length > shownAtFirst && (
          <Button variant="link" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? 'Mostrar menos' : `Ver todos (${rows.length})`}
          </Button>
        )}
        {rows.length < count && (
          <p className="text-caption text-ink-2">
            A lista tem os {formatInteger(rows.length)} primeiros de {formatInteger(count)}.
          </p>
        )}
        <p className="max-w-prose text-caption text-ink-2">{note}</p>
      </div>
    </>
  );
}
