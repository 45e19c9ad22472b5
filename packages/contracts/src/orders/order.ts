import type { Role } from '../team/roles.ts';
import type { Charge } from './charge.ts';
import type { DeliveryAddress, ShippingQuote } from './delivery.ts';
import type { PaymentMethodType } from './payments.ts';
import type { OrderListItem } from './records.ts';
import type { OrderStatus } from './status.ts';

/** A counter sale, an order to prepare, a catalogue order or a conditional, as its own page shows it. */
export interface Order
  extends Omit<OrderListItem, 'itemsPreview' | 'paymentMethods' | 'paymentNames'> {
  canceledAt: string | null;
  /** Made without a connection, and sent later. */
  createdOffline: boolean;
  customerId: string | null;
  customerEmail: string | null;
  items: OrderItem[];
  subtotalCents: number;
  /** What price changes and promotions took off. */
  itemsDiscountCents: number;
  discountCents: number;
  discountReason: string | null;
  couponCode: string | null;
  couponDiscountCents: number;
  surchargeCents: number;
  deliveryFeeCents: number;
  /** What the shop owes the customer, for whatever purchase, where the server tells. */
  creditCents?: number;
  /** All that the customer owes on her account now, where the server tells. */
  debtCents?: number;
  /** What was given back for returned pieces, of the payments in force, where the server tells. */
  refundedCents?: number;
  /** The part of it that went back as money. The rest is on her account. */
  refundedCashCents?: number;
  /** The latest entry of such money in the books, where the server tells. */
  refundEntryId?: string | undefined;
  /** What its cancellation gives back, where the server tells. */
  reversal?: OrderReversal;
  changeCents: number;
  /** Oldest first, here and in `charges` and `events`. */
  payments: OrderPayment[];
  charges: Charge[];
  shippingQuote: ShippingQuote | null;
  deliveryAddress: DeliveryAddress | null;
  deliveryNotes: string | null;
  scheduledFor: string | null;
  carrier: string | null;
  trackingCode: string | null;
  notes: string | null;
  events: OrderEvent[];
}

export interface OrderItem {
  id: string;
  /** None of goods that were typed in. */
  productId?: string | null;
  name: string;
  variantName: string | null;
  sku: string | null;
  imageUrl: string | null;
  unit: string;
  quantity: number;
  /** Given back so far: returns, exchanges, and pieces of a conditional. */
  returnedQty: number;
  unitPriceCents: number;
  listPriceCents: number;
  totalCents: number;
  /** What one costs today, where the shop still has the product. */
  presentPriceCents?: number | undefined;
  /** The part of its price that a coupon for some of the goods took off. Any other is spread over all. */
  couponShare?: number;
  /** Its pieces can't go back to the shelf by themselves: the product has got other sizes and colours since. */
  lacksShelf?: boolean;
  notes: string | null;
}

export interface OrderPayment {
  id: string;
  method: PaymentMethodType;
  /** The store's own name of the method at that time. */
  label: string | null;
  amountCents: number;
  /** Paid with what the shop owed the customer, so that she owes nothing for it. */
  isByCredit?: boolean;
  /** The cash handed over. */
  receivedCents: number | null;
  changeCents: number;
  installments: number;
  paidAt: string;
  /** Set when it was reversed: it no longer counts. */
  canceledAt: string | null;
  /** Of a reversed one: what did not go back, since the customer had had it before. */
  keptCents?: number;
}

/** What the cancellation of an order does to its money. */
export interface OrderReversal {
  /** Given back of what was paid in the shop. */
  moneyCents: number;
  /** The part of it that was paid in cash: only that leaves the drawer. */
  cashCents: number;
  /** Of what was paid on the site. It goes back when somebody refunds the charge. */
  siteCents: number;
  /** Put on the customer's account: what she took on it. Below 0, credit for returned pieces is taken off. */
  accountCents: number;
}

type OrderEventType =
  | 'created'
  | 'status_changed'
  | 'payment_added'
  | 'payment_charge_created'
  | 'payment_method_changed'
  | 'payment_failed'
  | 'payment_refunded'
  | 'payment_alert'
  | 'tracking_updated'
  | 'tracking_removed'
  | 'canceled'
  | 'items_returned'
  | 'conditional_closed';

/** An entry of an order's history. */
export interface OrderEvent {
  id: string;
  type: OrderEventType;
  /** The status that was reached. */
  toStatus: OrderStatus | null;
  message: string | null;
  /** A person, or the part of the service that acted by itself. */
  userName: string | null;
  createdAt: string;
}

/** Someone who can be credited with a sale. */
export interface TeamSeller {
  userId: string;
  name: string;
  role: Role;
}

/** What an order says until it is told otherwise. */
export const untoldOrder = {
  isConditional: false,
  conditionalDueAt: null,
  completedAt: null,
  canceledAt: null,
  cancelReason: null,
  createdOffline: false,
  customerId: null,
  customerName: null,
  customerPhone: null,
  customerEmail: null,
  sellerName: null,
  discountReason: null,
  couponCode: null,
  payOnline: false,
  paidOnline: false,
  paymentExpiresAt: null,
  pendingCharge: null,
  deliveryType: 'none',
  shippingMethod: null,
  shippingQuote: null,
  deliveryAddress: null,
  deliveryNotes: null,
  scheduledFor: null,
  carrier: null,
  trackingCode: null,
  notes: null,
} satisfies Partial<Order>;
