import { Button } from '@torvi/ui';
import { type ReactNode, useState } from 'react';

interface FirstRowsProps<Row> {
  rows: readonly Row[];
  /** Number of rows to show at first, and to add with each click. */
  portion: number;
  children: (shown: readonly Row[]) => ReactNode;
}

/** Shows the first rows of a long list, with a button that shows more. */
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
