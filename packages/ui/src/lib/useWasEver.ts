import { useState } from 'react';

/** Whether something has been true yet: what was never opened need not be drawn. */
export function useWasEver(isNow: boolean): boolean {
  const [wasEver, setWasEver] = useState(isNow);
  if (isNow && !wasEver) setWasEver(true);
  return isNow || wasEver;
}
