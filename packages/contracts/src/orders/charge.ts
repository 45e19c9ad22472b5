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

/** An order to be paid on the site waits for such a charge beyond its own deadline: banks take days to tell of a boleto. */
export const outlastsDeadline = (
  { method, status, expiresAt }: Pick<Charge, 'method' | 'status' | 'expiresAt'>,
  now: number,
): boolean =>
  method === 'boleto' && status === 'pending' && expiresAt !== null && Date.parse(expiresAt) > now;
