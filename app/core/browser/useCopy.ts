import { useEffect, useState } from 'react';
import { copyToClipboard } from './copyToClipboard.ts';

/** Copies texts, and tells for a moment that it did. */
export function useCopy(tellsForMs = 2_000) {
  /** Each copy starts the time anew. */
  const [copies, setCopies] = useState(0);

  useEffect(() => {
    if (copies === 0) return;
    const timer = setTimeout(() => setCopies(0), tellsForMs);
    return () => clearTimeout(timer);
  }, [copies, tellsForMs]);

  /** Whether the text is on the clipboard now. */
  async function copy(text: string): Promise<boolean> {
    const isCopied = await copyToClipboard(text);
    if (isCopied) setCopies((count) => count + 1);
    return isCopied;
  }
  return { wasCopied: copies > 0, copy };
}
