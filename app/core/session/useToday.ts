import { type DayKey, todayInZone } from '@torvi/contracts';
import { useSyncExternalStore } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Returns the current day in the store's time zone, and renders again when the next day begins. */
export function useToday(): DayKey {
  const { timezone } = useMe().company;
  return useSyncExternalStore(watchClock, () => todayInZone(timezone));
}

/** Browsers pause the timers of hidden pages, so the day is also checked when a page becomes visible again. */
function watchClock(check: () => void) {
  const timer = setInterval(check, 60_000);
  document.addEventListener('visibilitychange', check);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', check);
  };
}
