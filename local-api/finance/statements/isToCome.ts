import { type DayKey, todayInZone } from '@torvi/contracts';

/** Banks also list what has not moved yet. In this country each day begins on Fernando de Noronha. */
export function isToCome(day: DayKey): boolean {
  return day > todayInZone('America/Noronha');
}
