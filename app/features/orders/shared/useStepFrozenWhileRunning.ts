import type { OrderStatus } from '@torvi/contracts';
import { useEffect, useState } from 'react';

/** For as long after a step a second press may still be meant for it. */
const restMs = 1_000;

/**
 * Keeps a button as it was when it was pressed while its step runs, and a moment longer: it must not become the
 * next step under the finger. Neither when a colleague takes the order further.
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
