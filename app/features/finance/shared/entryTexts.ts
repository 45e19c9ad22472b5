import {
  addDays,
  type DayKey,
  daysBetween,
  type EntryType,
  entryStatusLabels,
  formatDayMonth,
  formatDayMonthYear,
  type PaymentMethodType,
  paymentMethodLabels,
  type StatusTone,
  WEEKDAY_SHORT,
  weekdayIndex,
} from '@torvi/contracts';

interface EntryBadge {
  label: string;
  tone: StatusTone;
}

const badges: Record<string, EntryBadge> = {
  overdue: { label: entryStatusLabels.overdue, tone: 'danger' },
  due_today: { label: entryStatusLabels.due_today, tone: 'warning' },
  canceled: { label: entryStatusLabels.canceled, tone: 'neutral' },
};

/** Returns label and colour for an entry's status. A status that isn't in `badges` is shown as pending. */
export function entryStatusBadge(displayStatus: string, type: EntryType): EntryBadge {
  if (displayStatus === 'paid') {
    return { label: type === 'income' ? 'Recebido' : entryStatusLabels.paid, tone: 'success' };
  }
  return badges[displayStatus] ?? { label: entryStatusLabels.pending, tone: 'info' };
}

/** Formats a day as a heading: "Hoje", "Seg, 30/12". Days of other years include the year. */
export function financeDayLabel(day: DayKey, today: DayKey): string {
  if (day === today) return 'Hoje';
  if (day === addDays(today, 1)) return 'Amanhã';
  if (day === addDays(today, -1)) return 'Ontem';
  return `${WEEKDAY_SHORT[weekdayIndex(day)]}, ${shortDay(day, today)}`;
}

/** Formats a day, with the year only if it isn't the current one. */
export function shortDay(day: DayKey, today: DayKey): string {
  const isThisYear = day.slice(0, 4) === today.slice(0, 4);
  return isThisYear ? formatDayMonth(day) : formatDayMonthYear(day);
}

export function dueLabel(dueDate: DayKey, today: DayKey): string {
  const days = daysBetween(today, dueDate);
  if (days === 0) return 'Vence hoje';
  if (days === 1) return 'Vence amanhã';
  if (days === -1) return 'Venceu ontem';
  if (days < 0) return `Venceu há ${-days} dias`;
  return `Vence em ${days} dias (${formatDayMonth(dueDate)})`;
}

/** Payment methods for entries. Store credit and vouchers are missing, since they are for sales only. */
export const entryPaymentMethods = [
  'pix',
  'cash',
  'bank_transfer',
  'boleto',
  'debit_card',
  'credit_card',
  'other',
] as const satisfies readonly PaymentMethodType[];

export function paymentMethodLabel(method: PaymentMethodType | null | undefined): string | null {
  return method ? paymentMethodLabels[method] : null;
}
