import { type ConfirmRequest, useConfirm } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { type Location, useLocation } from 'react-router';
import { holdMoves } from './appHistory.ts';

/**
 * Asks before unsaved work is left behind. Changes within the address of the page pass, and so does
 * `leaveFreely`, for when the page itself goes on.
 */
export function useLeaveGuard(isActive: boolean, question: ConfirmRequest) {
  const confirm = useConfirm();
  const { pathname } = useLocation();

  const ask = useEffectEvent((next: Location) =>
    next.pathname === pathname ? undefined : confirm(question),
  );

  useEffect(() => {
    if (!isActive) return;
    function hold(event: BeforeUnloadEvent) {
      event.preventDefault();
      // Older browsers know only this way.
      event.returnValue = true;
    }
    addEventListener('beforeunload', hold);
    const release = holdMoves((next) => ask(next));
    return () => {
      removeEventListener('beforeunload', hold);
      release();
    };
  }, [isActive]);
}
