import { formatInteger } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { type ReactNode, useState } from 'react';

const portion = 200;

interface PortionsProps<Item> {
  items: readonly Item[];
  children: (shown: readonly Item[]) => ReactNode;
}

/** Shows a long list 200 rows at a time, because thousands at once would block a slow phone. */
export function Portions<Item>({ items, children }: PortionsProps<Item>) {
  const [limit, setLimit] = useState(portion);
  return (
    <>
      {children(items.slice(0, limit))}
      {items.length > limit && (
        <p className="flex flex-wrap items-center justify-center gap-x-2 py-3 text-label text-ink-3">
          Mostrando {formatInteger(limit)} de {formatInteger(items.length)} linhas.
          <Button variant="link" onClick={() => setLimit(limit + portion)}>
            Mostrar mais
          </Button>
        </p>
      )}
    </>
  );
}
