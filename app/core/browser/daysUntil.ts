const day = 24 * 60 * 60 * 1000;

/** Days left until an instant, a started one counting as whole; 0 once it has passed. */
export function daysUntil(date: string | null | undefined): number {
  if (!date) return 0;
  return Math.max(0, Math.ceil((Date.parse(date) - Date.now()) / day));
}
