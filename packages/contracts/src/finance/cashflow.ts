import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';

export const cashflowHorizons = ['30', '60', '90'] as const;

export const cashflowQuerySchema = v.object({
  days: v.optional(
    v.pipe(
      v.picklist(cashflowHorizons, 'Escolha 30, 60 ou 90 dias'),
      v.transform((days) => Number(days)),
    ),
    '30',
  ),
});

/** What the shop will hold on the days to come, as far as anyone can know. */
export interface CashflowProjection {
  from: DayKey;
  to: DayKey;
  /** Today's, of the active accounts and of what has none. */
  startingBalanceCents: number;
  totals: { inCents: number; outCents: number };
  lowest: { date: DayKey; balanceCents: number };
  negative: boolean;
  firstNegativeDate: DayKey | null;
  /** Every day, in order. */
  series: CashflowDay[];
  /** How it was worked out, to read. */
  notes: string[];
  /** Nobody knows when it will come. */
  excluded: { overdueReceivablesCents: number; fiadoOutstandingCents: number };
}

/** The amounts of one day, each by where it comes from. */
export interface CashflowDay {
  date: DayKey;
  balanceCents: number;
  inCents: number;
  outCents: number;
  netCents: number;
  receivablesCents: number;
  cardReceivablesCents: number;
  pendingChargesCents: number;
  recurrencesInCents: number;
  overduePayablesCents: number;
  payablesCents: number;
  recurrencesOutCents: number;
}
