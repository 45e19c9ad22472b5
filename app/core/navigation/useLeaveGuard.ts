import { type ConfirmRequest, useConfirm } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useBlocker } from 'react-router';

/**
 * Asks before unsaved work is left behind. Changes within the address of the page pass. Returns the way
 * to leave without a question, for when the page itself goes on.
 */
export function useLeaveGuard(isActive: boolean, question: ConfirmRequest) {
  const confirm = useConfirm();
  const isLeaving = useRef(false);
  const blocker = useBlocker(
    ({ currentLocation, nextLocation }) =>
      isActive && !isLeaving.current && currentLocation.pathname !== nextLocation.pathname,
  );

  const ask = useEffectEvent(() => confirm(question));
  useEffect(() => {
    if (blocker.state !== 'blocked') return;
    let isCurrent = true;
    void ask().then((isConfirmed) => {
      if (!isCurrent) return;
      if (isConfirmed) blocker.proceed();
      else blocker.reset();
    });
    return () => {
      isCurrent = false;
    };
  }, [blocker]);

  useEffect(() => {
    if (!isActive) return;
    function hold(event: BeforeUnloadEvent) {
      event.preventDefault();
      // Older browsers know only this way.
      event.returnValue = true;
    }
    addEventListener('beforeunload', hold);
    return () => removeEventListener('beforeunload', hold);
  }, [isActive]);

  return (goOn: () => void) => {
    isLeaving.current = true;
    goOn();
  };
}
