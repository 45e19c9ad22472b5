import {
  addDays,
  type DayKey,
  type PurchaseInstallment,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import { type DraftInstallment, newLineKey, type PurchaseDraft } from './purchaseDraft.ts';

interface PaymentTermPreset {
  key: string;
  label: string;
  /** Days between the invoice date and each installment. */
  days: readonly number[];
}

export const paymentTermPresets: readonly PaymentTermPreset[] = [
  { key: 'a_vista', label: 'À vista', days: [0] },
  { key: '30', label: '30 dias', days: [30] },
  { key: '30_60', label: '30/60 dias', days: [30, 60] },
  { key: '30_60_90', label: '30/60/90 dias', days: [30, 60, 90] },
  { key: '30_60_90_120', label: '30/60/90/120 dias', days: [30, 60, 90, 120] },
  { key: 'e_30_60', label: 'Entrada + 30/60', days: [0, 30, 60] },
  { key: 'e_30_60_90', label: 'Entrada + 30/60/90', days: [0, 30, 60, 90] },
];

/** Splits an amount into equal parts. The last part includes the remaining cents. */
export function splitCents(totalCents: number, count: number): number[] {
  const parts = Math.max(0, Math.floor(count));
  const total = roundHalfUp(totalCents);
  const each = Math.floor(total / parts);
  return Array.from({ length: parts }, (_, index) =>
    index === parts - 1 ? total - each * index : each,
  );
}

function installmentsForDays(
  totalCents: number,
  from: DayKey,
  days: readonly number[],
): Omit<PurchaseInstallment, 'paid'>[] {
  const amounts = splitCents(Math.max(0, totalCents), days.length);
  return days.map((day, index) => ({
    dueDate: addDays(from, day),
    amountCents: amounts[index] ?? 0,
  }));
}

export function installmentsFromPreset(
  key: string,
  totalCents: number,
  from: DayKey,
): DraftInstallment[] {
  const { days = [] } = paymentTermPresets.find((each) => each.key === key) ?? {};
  return installmentsForDays(totalCents, from, days).map((installment, index) => ({
    ...installment,
    key: newLineKey(),
    // If further installments follow, the one due today is a down payment and counts as paid. A single payment that is
    // due today doesn't.
    paid: days[index] === 0 && days.length > 1,
  }));
}

/** Splits the total evenly. Due dates and paid marks stay the same. */
export function splitInstallmentsEvenly<Installment extends PurchaseInstallment>(
  installments: readonly Installment[],
  totalCents: number,
): Installment[] {
  const amounts = splitCents(totalCents, installments.length);
  return installments.map((each, index) => ({ ...each, amountCents: amounts[index] ?? 0 }));
}

/**
 * Splits the unpaid rest of the total evenly. Paid installments stay the same, because they are already booked in the
 * finances.
 */
export function splitOpenInstallments<Installment extends PurchaseInstallment>(
  installments: readonly Installment[],
  totalCents: number,
): Installment[] {
  const paidCents = sumOf(installments, (each) => (each.paid ? each.amountCents : 0));
  const open = splitInstallmentsEvenly(
    installments.filter(({ paid }) => !paid),
    Math.max(0, totalCents - paidCents),
  );
  return installments.map((each) => (each.paid ? each : (open.shift() ?? each)));
}

export interface InstallmentCheck {
  ok: boolean;
  sumCents: number;
  /** Sum of the installments minus the total. */
  differenceCents: number;
  problem: null | 'empty_total' | 'zero_amount' | 'sum_mismatch';
}

/**
 * Checks whether the installments add up to the total. An empty list is valid too: the total is then due when the order
 * is confirmed.
 */
export function checkInstallments(
  installments: readonly Pick<PurchaseInstallment, 'amountCents'>[],
  totalCents: number,
): InstallmentCheck {
  if (installments.length === 0) {
    return { ok: true, sumCents: 0, differenceCents: 0, problem: null };
  }
  const sumCents = sumOf(installments, (each) => roundHalfUp(each.amountCents));
  const differenceCents = sumCents - roundHalfUp(totalCents);
  const problem = problemOf(installments, totalCents, differenceCents);
  return { ok: problem === null, sumCents, differenceCents, problem };
}

function problemOf(
  installments: readonly Pick<PurchaseInstallment, 'amountCents'>[],
  totalCents: number,
  differenceCents: number,
): InstallmentCheck['problem'] {
  if (totalCents <= 0) return 'empty_total';
  if (installments.some(({ amountCents }) => !(amountCents > 0))) return 'zero_amount';
  return differenceCents === 0 ? null : 'sum_mismatch';
}

export const checkDraftInstallments = (
  { installments }: Pick<PurchaseDraft, 'installments'>,
  totalCents: number,
) => checkInstallments(installments, totalCents);
