import { useEffect, useState } from 'react';
import type { CartLine } from '../../cart/sale.ts';

/** Duration of a row's closing animation, in milliseconds. */
const closingMs = 180;

interface ClosingLine {
  line: CartLine;
  /** Position of the line before it was removed. */
  index: number;
}

/** Returns a row for each cart line. Removed lines keep their rows for a moment, for the closing animation. */
export function useLineRows(lines: readonly CartLine[]) {
  const [last, setLast] = useState({ lines, closing: [] as readonly ClosingLine[] });
  const closing = last.lines === lines ? last.closing : takenOut(last.lines, lines);
  if (last.lines !== lines) setLast({ lines, closing });

  useEffect(() => {
    if (closing.length === 0) return;
    const close = () => setLast((latest) => ({ ...latest, closing: [] }));
    const timer = setTimeout(close, closingMs);
    return () => clearTimeout(timer);
  }, [closing]);

  const rows = lines.map((line) => ({ line, isClosing: false }));
  for (const { line, index } of closing) rows.splice(index, 0, { line, isClosing: true });
  return rows;
}

function takenOut(before: readonly CartLine[], now: readonly CartLine[]): ClosingLine[] {
  const keys = new Set(now.map(({ key }) => key));
  return before.flatMap((line, index) => (keys.has(line.key) ? [] : [{ line, index }]));
}
