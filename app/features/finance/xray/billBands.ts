import {
  addDays,
  type DayKey,
  formatDayMonth,
  laterDay,
  monthOf,
  monthRange,
  type OpenBills,
} from '@torvi/contracts';
import type { EntryLinkFilters } from '../shared/entryFilters.ts';

type BillBandKey = 'overdue' | 'next7Days' | 'restOfMonth';

interface BillBand {
  key: BillBandKey;
  label: string;
  count: number;
  amountCents: number;
  /** Days that the band covers, as text: "05/03 a 11/03". */
  range: string;
  /** Filters with which the entry list shows the bills of this band. */
  filters: EntryLinkFilters;
  /** Maximum number of bills listed on the card. */
  listed: number;
}

const lastOfWeek = (today: DayKey) => addDays(today, 6);
const endOfMonth = (today: DayKey) => monthRange(monthOf(today)).to;

/**
 * Returns the last day that the groups of bills cover: the end of the month, or the end of the next seven days if that
 * is later.
 */
export const lastBandDay = (today: DayKey): DayKey =>
  laterDay(endOfMonth(today), lastOfWeek(today));

export function bandOf(dueDate: DayKey, today: DayKey): BillBandKey {
  if (dueDate < today) return 'overdue';
  return dueDate <= lastOfWeek(today) ? 'next7Days' : 'restOfMonth';
}

/** Groups the unpaid bills by urgency: overdue, next seven days, rest of the month. */
export function billBands(
  { overdue, next7Days, restOfMonth }: OpenBills,
  today: DayKey,
): BillBand[] {
  const { oldestDueDate } = overdue;
  const { from, to } = restOfMonth;
  const open = { type: 'expense', situation: 'abertas' } as const;
  return [
    {
      key: 'overdue',
      label: 'Vencidas',
      ...amountOf(overdue),
      range: oldestDueDate ? `desde ${formatDayMonth(oldestDueDate)}` : 'Nenhuma',
      filters: { type: 'expense', situation: 'vencidas' },
      listed: 4,
    },
    {
      key: 'next7Days',
      label: 'Próximos 7 dias',
      ...amountOf(next7Days),
      range: rangeText(today, lastOfWeek(today)),
      filters: { ...open, from: today, to: lastOfWeek(today) },
      listed: 4,
    },
    {
      key: 'restOfMonth',
      label: 'Resto do mês',
      ...amountOf(restOfMonth),
      range: from && to ? rangeText(from, to) : 'Mês acabando',
      filters: from ? { ...open, from, to: to ?? endOfMonth(today) } : open,
      listed: 3,
    },
  ];
}

const amountOf = ({ count, amountCents }: { count: number; amountCents: number }) => ({
  count,
  amountCents,
});

const rangeText = (from: DayKey, to: DayKey) => `${formatDayMonth(from)} a ${formatDayMonth(to)}`;
