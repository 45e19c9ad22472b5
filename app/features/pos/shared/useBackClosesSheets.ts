import { useEffect } from 'react';
import { NavigationType } from 'react-router';
import { holdMoves } from '#core/navigation/appHistory.ts';

/** What closes each open sheet and menu, the one on top last. */
const closers = '[role$=dialog] [aria-label=Fechar], [aria-haspopup=menu][aria-expanded=true]';

/** The back button closes what lies over the page before it leaves. The first `lowest` of them have their own address. */
export function useBackClosesSheets(lowest = 0) {
  useEffect(() => {
    const release = holdMoves((_next, type) =>
      type === NavigationType.Pop && closeSheetAbove(lowest) ? Promise.resolve(false) : undefined,
    );
    return () => void release();
  }, [lowest]);
}

/** What is on top closes first. Answers whether there was something, or it is on its way out. */
export function closeSheetAbove(lowest: number): boolean {
  const above = [...document.querySelectorAll<HTMLElement>(closers)].slice(lowest);
  above.at(-1)?.click();
  return above.length > 0;
}
