import { useEffect, useState } from 'react';

/** For as long after a step a second press may still be meant for it. */
const restMs = 1_000;

/**
 * Keeps a button as it was when it was pressed while its step runs, and a moment longer: it must not become the
 * next step under the finger.
 */
export function useHeldStep<Step>(next: Step, isRunning: boolean): { step: Step; isHeld: boolean } {
  const [pressed, setPressed] = useState<{ step: Step }>();
  if (isRunning && !pressed) setPressed({ step: next });

  useEffect(() => {
    if (isRunning || !pressed) return;
    const rest = setTimeout(() => setPressed(undefined), restMs);
    return () => clearTimeout(rest);
  }, [isRunning, pressed]);

  return { step: pressed ? pressed.step : next, isHeld: pressed !== undefined };
}
