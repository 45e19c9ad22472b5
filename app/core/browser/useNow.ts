import { useEffect, useState } from 'react';

/** The current time, for texts that grow old on screen: "há 5 min", "expira em 10 min". */
export function useNow(intervalMs = 30_000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);
  return now;
}
