import type { ChargeStatus, OnlinePaymentMethod, PaymentMethodType } from './payments.ts';
import type { OrderStatus, PaymentStatus } from './status.ts';

/** A request for an online payment, made through the store's account at a payment provider. */
export interface Charge {
  id: string;
  orderId: string;
  orderNumber: number;
  customerName: string | null;
  /** Order of the charge. Only in the answer for a single charge, not in lists. */
  order?: {
    number: number;
    customerName: string | null;
    status: OrderStatus;
    paymentStatus: PaymentStatus;
  };
  method: OnlinePaymentMethod;
  /** Payment method that the customer used in the end. Null: not paid yet. */
  paidWith: PaymentMethodType | null;
  installments: number;
  providerLabel: string;
  providerChargeId: string | null;
  environment: 'sandbox' | 'production';
  simulated: boolean;
  status: ChargeStatus;
  amountCents: number;
  /** Fee of the provider. Null, like `netCents`, until the provider reports it. */
  feeCents: number | null;
  netCents: number | null;
  createdAt: string;
  paidAt: string | null;
  expiresAt: string | null;
  refundedAt: string | null;
  canceledAt: string | null;
  /** Time of the last status request to the provider. */
  lastSyncedAt: string | null;
  /** Reason why the charge failed, expired or was canceled. */
  failureReason: string | null;
  /** Problem with this charge that the store should check. */
  alert: { message: string } | null;
  canRefund: boolean;
  /**
   * Amount that a refund of this charge would return. Any amount that the store has already paid back in another way,
   * such as in cash, is subtracted.
   */
  refundableCents?: number;
  /** Amount that was refunded. Absent: unknown. */
  refundedCents?: number;
  pixCopyPaste: string | null;
  /** Payment page of the provider, for cards and boletos. */
  checkoutUrl: string | null;
}

export interface PendingCharge {
  method: OnlinePaymentMethod;
  expiresAt: string | null;
}

/**
 * Time that banks may need to report the payment of a boleto: usually three working days, up to eight days with
 * holidays such as Carnival.
 */
const bankMs = 8 * 24 * 60 * 60_000;

/** Returns the time in milliseconds until which a payment may still be reported for an expired or canceled charge. */
export function paymentConfirmableUntil({
  method,
  expiresAt,
  canceledAt,
}: Pick<Charge, 'method' | 'expiresAt' | 'canceledAt'>): number {
  const ends = [expiresAt, canceledAt].map((end) => (end ? Date.parse(end) : Infinity));
  return Math.min(...ends) + (method === 'boleto' ? bankMs : 0);
}

/**
 * Tells whether an order must stay open after its payment deadline, because the bank may still report that its boleto
 * was paid in time.
 */
export const outlastsDeadline = (
  charge: Pick<Charge, 'method' | 'status' | 'expiresAt' | 'canceledAt'>,
  now: number,
): boolean =>
  charge.method === 'boleto' &&
  charge.expiresAt !== null &&
  (charge.status === 'pending' || charge.status === 'canceled') &&
  paymentConfirmableUntil(charge) > now;
