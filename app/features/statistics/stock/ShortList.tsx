import { formatInteger } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { type ReactNode, useState } from 'react';

const shownAtFirst = 8;

interface ShortListProps<Row> {
  rows: readonly Row[];
  /** Number of all rows. `rows` can have fewer, because the server limits long lists. */
  count: number;
  /** Explanation below the list. */
  note: string;
  children: (shown: readonly Row[]) => ReactNode;
}

/** Shows the first eight rows of a list, with a button that shows the others. */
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
