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

/**
 * Forecast of the store's balance for the coming days, from bills, card payments and other amounts that are already
 * known.
 */
export interface CashflowProjection {
  from: DayKey;
  to: DayKey;
  /** Today's balance of all active accounts, including money without an account. */
  startingBalanceCents: number;
  totals: { inCents: number; outCents: number };
  lowest: { date: DayKey; balanceCents: number };
  negative: boolean;
  firstNegativeDate: DayKey | null;
  /** Figures for every day of the period, in order. */
  series: CashflowDay[];
  /** Sentences in Portuguese that explain the calculation. */
  notes: string[];
  /** Amounts that customers owe, left out of the forecast because their payment date is unknown. */
  excluded: { overdueReceivablesCents: number; fiadoOutstandingCents: number };
}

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
