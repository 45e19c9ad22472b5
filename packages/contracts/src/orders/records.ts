import type { PendingCharge } from './charge.ts';
import type { DeliveryType, ShippingQuote } from './delivery.ts';
import type { PaymentMethodType } from './payments.ts';
import type { OrderSource, OrderStatus, PaymentStatus } from './status.ts';

export interface MissingPiece {
  name: string;
  variantName: string | null;
  unit: string;
  quantity: number;
}

/** A row of the order list: a counter sale, an order or a conditional. */
export interface OrderListItem {
  id: string;
  /** Counts up within the store. */
  number: number;
  source: OrderSource;
  status: OrderStatus;
  /** Pieces lent to the customer to try at home. */
  isConditional: boolean;
  conditionalDueAt: string | null;
  createdAt: string;
  /** From then on it is a sale. */
  completedAt: string | null;
  cancelReason: string | null;
  customerName: string | null;
  customerPhone: string | null;
  /** Who is credited with the sale. */
  sellerName: string | null;
  /** "2x Top nadador preto (M), Garrafa térmica". */
  itemsPreview: string;
  /** The summed quantities. */
  itemsCount: number;
  /** Where the server tells. */
  notes?: string | null;
  /** What the shelf lacks for it while it is in progress, where the server tells. */
  missing?: MissingPiece[];
  totalCents: number;
  /** What returned pieces had been sold for, where the server tells. Swapped ones stay sold. */
  returnedCents?: number;
  /** Everything came back: it no longer counts as a sale. */
  isUndone?: boolean;
  /** Of the payments in force. */
  paidCents: number;
  /** What is still to be paid for the pieces that the customer keeps, where the server tells. */
  dueCents?: number;
  /** What she took on her account and has not paid there yet, where the server tells. */
  owedOnAccountCents?: number;
  paymentStatus: PaymentStatus;
  /** Of the payments in force. */
  paymentMethods: PaymentMethodType[];
  /** Their usual names, where the server tells: credit that was spent is no fiado. */
  paymentNames?: string[];
  /** The customer chose to pay on the order's page. */
  payOnline: boolean;
  paidOnline: boolean;
  pendingCharge: PendingCharge | null;
  paymentExpiresAt: string | null;
  deliveryType: DeliveryType;
  /** `pickup`, `local`, `pac`, `sedex` or another option of the store. */
  shippingMethod: string | null;
  /** Where the server tells. */
  shippingQuote?: Pick<ShippingQuote, 'toAgree'> | null;
  /** Where the customer follows the order. */
  publicUrl: string;
}

/** The statuses of an order that is still being worked on. */
type OpenOrderStatus = Exclude<OrderStatus, 'completed' | 'canceled'>;

/** How many orders wait in each status. Conditionals are counted apart. */
export interface OrderCounts extends Record<OpenOrderStatus, number> {
  active: number;
  conditional: number;
}
