import type { IntelligencePeriod } from '@torvi/contracts';

/** For a link to a tab that begins with 30 days as well. */
export const chosenDays = (days: IntelligencePeriod) => ({ dias: days === 30 ? null : days });
