import * as v from 'valibot';
import type { PaymentMethodType } from '../orders/payments.ts';
import { pageQuery } from '../schema/lists.ts';
import {
  amountField,
  centsField,
  choice,
  dayKeyField,
  idField,
  maxCommentLength,
  maxReasonLength,
  maxRemarkLength,
  optionalText,
} from '../schema/pieces.ts';

export const cashMovementTypeLabels = { withdrawal: 'Sangria', deposit: 'Suprimento' } as const;
export type CashMovementType = keyof typeof cashMovementTypeLabels;

/**
 * Suggested reason for a cash withdrawal that pays a bill. Members who manage bills are notified of such withdrawals.
 */
export const supplierPaymentReason = 'Pagamento de fornecedor';

const cashSessionStatuses = ['open', 'closed'] as const;
type CashSessionStatus = (typeof cashSessionStatuses)[number];

/** Period in which the cash drawer is open, from its opening amount to the final count. */
export interface CashSession {
  id: string;
  status: CashSessionStatus;
  openedAt: string;
  closedAt: string | null;
  openedByName: string | null;
  closedByName: string | null;
  expectedCashCents: number | null;
  /** Cash counted at closing. Null: the drawer is still open. */
  countedCashCents: number | null;
  /** Counted minus expected cash. Positive: there was too much in the drawer. */
  differenceCents: number | null;
  /** Difference that was shown at closing. Absent: it hasn't changed since, or the drawer is still open. */
  differenceAtClosingCents?: number;
  /**
   * Cash that customers paid while the register was closed after this session, minus what they got back. Absent: the
   * drawer is still open.
   */
  cashAfterClosingCents?: number;
  /**
   * The same amount for the time before this session. Absent: 0, or the opening amount isn't the one that was counted
   * before.
   */
  cashBeforeOpeningCents?: number;
  notes: string | null;
  totals: CashTotals;
  /** Deposits and withdrawals, oldest first. */
  movements: CashMovement[];
}

export interface CashTotals {
  openingAmountCents: number;
  /** Cash received for sales, minus the change given. */
  cashSalesCents: number;
  fiadoReceivedCashCents: number;
  depositsCents: number;
  withdrawalsCents: number;
  expectedCashCents: number;
  salesCount: number;
  byMethod: {
    method: PaymentMethodType;
    label: string;
    /** True if customers paid with their store credit, so they owe nothing for these sales. */
    isByCredit?: boolean;
    amountCents: number;
  }[];
  /** Part of the sales that belongs to orders in progress. Other reports count these orders when they are completed. */
  inProgressCents: number;
  changeGivenCents: number;
  /** Payments of customer debts by any payment method. */
  fiadoReceivedCents: number;
  feesCents: number;
}

export interface CashMovement {
  id: string;
  type: CashMovementType;
  amountCents: number;
  reason: string | null;
  createdAt: string;
  userName: string | null;
}

export const cashOpenSchema = v.object({
  openingAmountCents: centsField,
  notes: optionalText(maxRemarkLength),
});
export type CashOpenInput = v.InferInput<typeof cashOpenSchema>;

/** Id of the cash session on screen. The server refuses the request if another session is open by now. */
const sessionId = v.optional(idField);

export const cashMovementSchema = v.object({
  sessionId,
  type: choice(['withdrawal', 'deposit']),
  amountCents: amountField,
  reason: optionalText(maxReasonLength),
});
export type CashMovementInput = v.InferInput<typeof cashMovementSchema>;

export const cashCloseSchema = v.object({
  sessionId,
  countedCashCents: centsField,
  notes: optionalText(maxCommentLength),
});
export type CashCloseInput = v.InferInput<typeof cashCloseSchema>;

export const cashSessionListQuerySchema = v.object({
  ...pageQuery,
  status: v.optional(choice(cashSessionStatuses)),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
});
