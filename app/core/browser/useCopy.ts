import { useEffect, useState } from 'react';
import { copyToClipboard } from './copyToClipboard.ts';

/** Copies texts. `wasCopied` stays true for `tellsForMs` milliseconds after a text was copied. */
export function useCopy(tellsForMs = 2_000) {
  /** Number of texts copied in a row. Each new one restarts the timer. */
  const [copies, setCopies] = useState(0);

  useEffect(() => {
    if (copies === 0) return;
    const timer = setTimeout(() => setCopies(0), tellsForMs);
    return () => clearTimeout(timer);
  }, [copies, tellsForMs]);

  async function copy(text: string): Promise<boolean> {
    const isCopied = await copyToClipboard(text);
    if (isCopied) setCopies((count) => count + 1);
    return isCopied;
  }
  return { wasCopied: copies > 0, copy };
}
