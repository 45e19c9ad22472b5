import { formatMonthYear, type MonthKey } from '@torvi/contracts';

/** "março" */
export const monthName = (month: MonthKey) => formatMonthYear(month).split(' ')[0] ?? '';
