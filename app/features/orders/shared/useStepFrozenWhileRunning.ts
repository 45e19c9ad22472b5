import type { OrderStatus } from '@torvi/contracts';
import { useEffect, useState } from 'react';

/** Time after a step, in milliseconds, in which another click is probably the second half of a double click. */
const restMs = 1_000;

/**
 * Returns the step that a button shows. The button keeps its step while the step runs and for a second afterwards, so
 * that a double click doesn't also start the next one. It also keeps its step for a second after another user has
 * changed the order's status.
 */
export function useStepFrozenWhileRunning<Step>(
  next: Step,
  status: OrderStatus,
  isRunning: boolean,
): { step: Step; isHeld: boolean } {
  const [held, setHeld] = useState<{ step: Step }>();
  const [shown, setShown] = useState({ status, step: next });
  if (shown.status !== status) {
    setShown({ status, step: next });
    if (!held) setHeld({ step: shown.step });
  } else if (isRunning && !held) setHeld({ step: next });

  useEffect(() => {
    if (isRunning || !held) return;
    const rest = setTimeout(() => setHeld(undefined), restMs);
    return () => clearTimeout(rest);
  }, [isRunning, held]);

  return { step: held ? held.step : next, isHeld: held !== undefined };
}
