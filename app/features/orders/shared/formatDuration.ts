import { roundHalfUp } from '@torvi/contracts';

/** Formats a duration: "45 min", "3 h", "2 dias". Zero and negative durations return "1 min". */
export function formatDuration(milliseconds: number): string {
  const minutes = Math.max(roundHalfUp(milliseconds / 60_000), 1);
  if (minutes < 60) return `${minutes} min`;
  const hours = roundHalfUp(minutes / 60);
  return hours < 36 ? `${hours} h` : `${roundHalfUp(hours / 24)} dias`;
}
