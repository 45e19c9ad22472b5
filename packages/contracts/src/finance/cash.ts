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

/** Suggested reason for a withdrawal that pays a bill. Members who pay bills are notified of it. */
export const supplierPaymentReason = 'Pagamento de fornecedor';

const cashSessionStatuses = ['open', 'closed'] as const;
type CashSessionStatus = (typeof cashSessionStatuses)[number];

/** The cash drawer from its opening to the count at its end. */
export interface CashSession {
  id: string;
  status: CashSessionStatus;
  openedAt: string;
  closedAt: string | null;
  openedByName: string | null;
  closedByName: string | null;
  expectedCashCents: number | null;
  /** Null while it is open. */
  countedCashCents: number | null;
  /** Above 0 there was more in the drawer than expected. */
  differenceCents: number | null;
  notes: string | null;
  totals: CashTotals;
  /** The oldest first. */
  movements: CashMovement[];
}

export interface CashTotals {
  openingAmountCents: number;
  /** Without the change that was handed back. */
  cashSalesCents: number;
  fiadoReceivedCashCents: number;
  depositsCents: number;
  withdrawalsCents: number;
  /** What should lie in the drawer. */
  expectedCashCents: number;
  salesCount: number;
  byMethod: {
    method: PaymentMethodType;
    label: string;
    /** Paid with what the shop owed its customers, who owe nothing for it. */
    isByCredit?: boolean;
    amountCents: number;
  }[];
  changeGivenCents: number;
  /** In whatever way it was paid. */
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

/** The session that the user has in view. Once another one is open, the request no longer holds. */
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
