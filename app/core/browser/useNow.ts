import { useEffect, useState } from 'react';

/** Returns the current time, updated every `intervalMs`, for texts such as "há 5 min". */
export function useNow(intervalMs = 30_000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);
  return now;
}
