import type { ChargeStatus, OnlinePaymentMethod, PaymentMethodType } from './payments.ts';
import type { OrderStatus, PaymentStatus } from './status.ts';

/** What a customer was asked to pay online, through the store's account at a payment provider. */
export interface Charge {
  id: string;
  orderId: string;
  orderNumber: number;
  customerName: string | null;
  /** Only where a charge is shown by itself. */
  order?: {
    number: number;
    customerName: string | null;
    status: OrderStatus;
    paymentStatus: PaymentStatus;
  };
  method: OnlinePaymentMethod;
  /** What the customer paid with in the end. */
  paidWith: PaymentMethodType | null;
  installments: number;
  providerLabel: string;
  /** The provider's own code of the charge. */
  providerChargeId: string | null;
  environment: 'sandbox' | 'production';
  simulated: boolean;
  status: ChargeStatus;
  amountCents: number;
  /** Null until the provider reports them. */
  feeCents: number | null;
  netCents: number | null;
  createdAt: string;
  paidAt: string | null;
  expiresAt: string | null;
  refundedAt: string | null;
  canceledAt: string | null;
  /** When the provider was last asked. */
  lastSyncedAt: string | null;
  /** Why it failed, expired or was canceled. */
  failureReason: string | null;
  /** Something that the store should look at. */
  alert: { message: string } | null;
  canRefund: boolean;
  /** What a refund gives back: less than the amount when the customer has had some back in the store. */
  refundableCents?: number;
  /** What a refund gave back, where the server tells. */
  refundedCents?: number;
  pixCopyPaste: string | null;
  /** The provider's own payment page, for cards and boletos. */
  checkoutUrl: string | null;
}

/** An online charge that waits for its payment. */
export interface PendingCharge {
  method: OnlinePaymentMethod;
  expiresAt: string | null;
}

/** Banks tell of a boleto up to three working days after it was paid: eight days hold these at Christmas and Carnival, too. */
const bankMs = 8 * 24 * 60 * 60_000;

/** Until when a charge that can no longer be paid may turn out to have been. */
export function paymentConfirmableUntil({
  method,
  expiresAt,
  canceledAt,
}: Pick<Charge, 'method' | 'expiresAt' | 'canceledAt'>): number {
  const ends = [expiresAt, canceledAt].map((end) => (end ? Date.parse(end) : Infinity));
  return Math.min(...ends) + (method === 'boleto' ? bankMs : 0);
}

/** An order to be paid on the site waits for such a charge beyond its own deadline. */
export const outlastsDeadline = (
  charge: Pick<Charge, 'method' | 'status' | 'expiresAt' | 'canceledAt'>,
  now: number,
): boolean =>
  charge.method === 'boleto' &&
  charge.expiresAt !== null &&
  (charge.status === 'pending' || charge.status === 'canceled') &&
  paymentConfirmableUntil(charge) > now;
