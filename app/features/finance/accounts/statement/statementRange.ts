import { addDays, type DayKey, monthOf, monthRange, shiftMonth } from '@torvi/contracts';

export const statementPeriods = [
  { value: '30d', label: '30 dias' },
  { value: 'mes', label: 'Este mês' },
  { value: 'mes-passado', label: 'Mês passado' },
  { value: '90d', label: '90 dias' },
] as const;
export type StatementPeriod = (typeof statementPeriods)[number]['value'];

/** Returns first and last day of a period. Both are included. */
export function statementRange(period: StatementPeriod, today: DayKey) {
  switch (period) {
    case 'mes':
      return { from: monthRange(monthOf(today)).from, to: today };
    case 'mes-passado':
      return monthRange(shiftMonth(monthOf(today), -1));
    case '90d':
      return { from: addDays(today, -89), to: today };
    default:
      return { from: addDays(today, -29), to: today };
  }
}
