import type { IntelligencePeriod } from '@torvi/contracts';
import { usualDays } from '../../tabs.ts';

/** For a link to a tab that begins with the same period as the overview. */
export const periodParams = (days: IntelligencePeriod) => ({
  dias: days === usualDays.visao ? null : days,
});
