const day = 24 * 60 * 60 * 1000;

/** Returns the number of days until a date, rounded up. 0: the date has passed or is missing. */
export function daysUntil(date: string | null | undefined): number {
  if (!date) return 0;
  return Math.max(0, Math.ceil((Date.parse(date) - Date.now()) / day));
}
