import { type DayKey, todayInZone } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** The day that the store's calendar shows. */
export const useToday = (): DayKey => todayInZone(useMe().company.timezone);
