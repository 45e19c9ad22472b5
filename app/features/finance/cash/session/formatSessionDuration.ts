import { type Instant, roundHalfUp, toTime } from '@torvi/contracts';

/** Formats how long a cash session lasted: "45 min", "1 h 05 min". Open sessions count until now. */
export function formatSessionDuration(openedAt: Instant, closedAt: Instant | null): string {
  const elapsed = toTime(closedAt ?? Date.now()) - toTime(openedAt);
  const minutes = Math.max(0, roundHalfUp(elapsed / 60_000));
  const hours = Math.floor(minutes / 60);
  if (hours === 0) return `${minutes} min`;
  return `${hours} h ${String(minutes % 60).padStart(2, '0')} min`;
}
