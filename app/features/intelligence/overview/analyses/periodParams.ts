import type { IntelligencePeriod } from '@torvi/contracts';
import { usualDays } from '../../tabs.ts';

/** Returns the query parameter with which another tab shows the same period as the overview. */
export const periodParams = (days: IntelligencePeriod) => ({
  dias: days === usualDays.visao ? null : days,
});
