import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** Returns the latest value that stayed the same for `delayMs` milliseconds. */
export function useDebouncedValue<Value>(value: Value, delayMs: number): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    // Rendered synchronously, so that requests for the new value start before the next frame is painted.
    const timer = setTimeout(() => flushSync(() => setSettled(value)), delayMs);
    return () => clearTimeout(timer);
  }, [value, delayMs]);
  return settled;
}
