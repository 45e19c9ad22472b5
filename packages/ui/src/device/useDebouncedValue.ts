import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** The value as it was when it last stood still for that long. */
export function useDebouncedValue<Value>(value: Value, delayMs: number): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    // At once: what is looked up for it is asked for before the next frame is painted, not after.
    const timer = setTimeout(() => flushSync(() => setSettled(value)), delayMs);
    return () => clearTimeout(timer);
  }, [value, delayMs]);
  return settled;
}
