import { Button } from '@torvi/ui';
import { type ReactNode, useState } from 'react';

interface FirstRowsProps<Row> {
  rows: readonly Row[];
  /** So many at first, and so many more each time. */
  portion: number;
  children: (shown: readonly Row[]) => ReactNode;
}

/** The beginning of a long list on a card, and the way to the rest. */
export function FirstRows<Row>({ rows, portion, children }: FirstRowsProps<Row>) {
  const [count, setCount] = useState(portion);
  const more = Math.min(portion, rows.length - count);
  return (
    <>
      {children(rows.slice(0, count))}
      {more > 0 && (
        <p className="border-t border-line py-3 text-center text-label">
          <Button variant="link" onClick={() => setCount(count + portion)}>
            Mostrar mais {more}
          </Button>
        </p>
      )}
    </>
  );
}
