import { type ConfirmRequest, useConfirm } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { type Location, useLocation } from 'react-router';
import { addNavigationBlocker } from './appHistory.ts';

/**
 * Asks before the user leaves a page with unsaved work. Doesn't ask when only the query or hash changes, or after
 * `leaveWithoutAsking`. If the work is saved while the question is open, the question closes and the user leaves.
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
      // Older browsers need `returnValue`.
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
      // `release()` returns false if the app has already opened another page, for example after saving. The user then
      // stays on that page, and the navigation that was waiting for the user's answer is cancelled.
      settle(release());
    };
  }, [isActive]);
}
