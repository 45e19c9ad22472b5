import { typingPauseMs } from '@torvi/ui';
import { useEffect, useState } from 'react';

/**
 * Whoever types "50,00" has typed 5 cents first. That the cash is too little is told once typing pauses, or at
 * once where somebody goes on with it, and then stays until it is enough.
 */
export function useShortCash(shortCents: number) {
  const [isTold, setTold] = useState(false);
  const isShort = shortCents > 0;
  if (isTold && !isShort) setTold(false);

  useEffect(() => {
    if (shortCents === 0) return;
    const pause = setTimeout(() => setTold(true), typingPauseMs);
    return () => clearTimeout(pause);
  }, [shortCents]);

  return { isTold, tell: () => setTold(isShort) };
}
