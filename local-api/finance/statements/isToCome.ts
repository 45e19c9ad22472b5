import { type DayKey, todayInZone } from '@torvi/contracts';

/** Tells whether a movement is planned for a future day. Uses the time zone in which the day begins first in Brazil. */
export function isToCome(day: DayKey): boolean {
  return day > todayInZone('America/Noronha');
}
