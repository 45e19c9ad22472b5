import type { IntelligencePeriod } from '@torvi/contracts';
import { usualDays } from '../../tabs.ts';

/** Returns the query parameter that opens another tab with the overview's period. */
export const periodParams = (days: IntelligencePeriod) => ({
  dias: days === usualDays.visao ? null : days,
});
