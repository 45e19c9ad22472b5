import type { IntelligencePeriod } from '@torvi/contracts';
import { usualDays } from '../../tabs.ts';

/** Returns the query parameter with which another tab opens with the period of the overview. */
export const periodParams = (days: IntelligencePeriod) => ({
  dias: days === usualDays.visao ? null : days,
});
