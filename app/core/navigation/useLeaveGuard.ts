import { type ConfirmRequest, useConfirm } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { type Location, useLocation } from 'react-router';
import { addNavigationBlocker } from './appHistory.ts';

/**
 * Asks before unsaved work is left behind. Changes within the address of the page pass, and so does
 * `leaveFreely`, for when the page itself goes on. Once nothing is left to lose, a question that still stands
 * lets the user go.
 */
export function useLeaveGuard(isActive: boolean, question: ConfirmRequest) {
  const confirm = useConfirm();
  const { pathname } = useLocation();

  const ask = useEffectEvent((next: Location, settled: Promise<boolean>) =>
    next.pathname === pathname ? undefined : confirm(question, settled),
  );

  useEffect(() => {
    if (!isActive) return;
    function hold(event: BeforeUnloadEvent) {
      event.preventDefault();
      // Older browsers know only this way.
      event.returnValue = true;
    }
    addEventListener('beforeunload', hold);
    let settle = (_mayGo: boolean) => {};
    const settled = new Promise<boolean>((resolve) => {
      settle = resolve;
    });
    const release = addNavigationBlocker((next) => ask(next, settled));
    return () => {
      removeEventListener('beforeunload', hold);
      // Where the page itself has gone on, the user stays there.
      settle(release());
    };
  }, [isActive]);
}
