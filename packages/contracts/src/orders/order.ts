import type { Role } from '../team/roles.ts';
import type { Charge } from './charge.ts';
import type { DeliveryAddress, ShippingQuote } from './delivery.ts';
import type { PaymentMethodType } from './payments.ts';
import type { OrderListItem } from './records.ts';
import type { OrderStatus } from './status.ts';

/** An order with all its details: a counter sale, an order to prepare, a catalogue order or a *condicional*. */
export interface Order
  extends Omit<OrderListItem, 'itemsPreview' | 'paymentMethods' | 'paymentNames'> {
  canceledAt: string | null;
  createdOffline: boolean;
  customerId: string | null;
  customerEmail: string | null;
  items: OrderItem[];
  subtotalCents: number;
  /**
   * Difference between the usual prices and the charged prices of all items. Charged prices are lower during a
   * promotion, or if the seller lowered them.
   */
  itemsDiscountCents: number;
  discountCents: number;
  discountReason: string | null;
  couponCode: string | null;
  couponDiscountCents: number;
  surchargeCents: number;
  deliveryFeeCents: number;
  /** Credit on the customer's account now, from all purchases. Absent: unknown. */
  creditCents?: number;
  /** Debt on the customer's account now, from all purchases. Absent: unknown. */
  debtCents?: number;
  /** Amount refunded for returned pieces, without reversed payments. Absent: unknown. */
  refundedCents?: number;
  /** Part of `refundedCents` that was paid out. The rest was credited to the customer's account. */
  refundedCashCents?: number;
  /** Id of the latest entry in the books for a refund of this order. */
  refundEntryId?: string | undefined;
  /** Whether the stock of a product was counted after its pieces had left the shelf. Absent: it wasn't. */
  isCounted?: boolean;
  /** Refunds that canceling this order would cause. Absent: unknown. */
  reversal?: OrderReversal;
  changeCents: number;
  /** Payments, oldest first. `charges` and `events` are in the same order. */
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
  /** Null: the item isn't a registered product. The seller typed its name. */
  productId?: string | null;
  name: string;
  variantName: string | null;
  sku: string | null;
  imageUrl: string | null;
  unit: string;
  quantity: number;
  /** Quantity returned so far, by returns, by exchanges or at the end of a *condicional*. */
  returnedQty: number;
  unitPriceCents: number;
  listPriceCents: number;
  totalCents: number;
  /** Unit price today. Absent: the store no longer has the product. */
  presentPriceCents?: number | undefined;
  /**
   * Share of this item's price, from 0 to 1, that the coupon took off. Absent: the coupon, if any, is spread over all
   * items.
   */
  couponShare?: number;
  /** True: returned pieces can't be added to the stock automatically, since the product's variants have changed. */
  lacksShelf?: boolean;
  notes: string | null;
}

export interface OrderPayment {
  id: string;
  method: PaymentMethodType;
  /** Name that the payment method had in the store's settings at the time of payment. */
  label: string | null;
  amountCents: number;
  /** True: paid with the customer's credit at the store, so this payment adds no debt. */
  isByCredit?: boolean;
  /** Cash that the customer handed over, before change. */
  receivedCents: number | null;
  changeCents: number;
  installments: number;
  paidAt: string;
  /** Time at which the payment was reversed. A reversed payment no longer counts. */
  canceledAt: string | null;
  /**
   * Part of a reversed payment that wasn't refunded, because the customer had already got it back for returned pieces.
   */
  keptCents?: number;
}

/** Refunds that canceling an order causes. */
export interface OrderReversal {
  /** Refund of payments made in the shop. */
  moneyCents: number;
  /** Part of `moneyCents` that was paid in cash and is taken out of the cash drawer. */
  cashCents: number;
  /** Amount paid online. It is returned only when a user refunds the charge. */
  siteCents: number;
  /**
   * Amount credited to the customer's account for what she bought on fiado. Negative: credit that she got for returned
   * pieces is taken back.
   */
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

export interface OrderEvent {
  id: string;
  type: OrderEventType;
  toStatus: OrderStatus | null;
  message: string | null;
  /** Name of the user, or of the automatic process, that caused the event. */
  userName: string | null;
  createdAt: string;
}

/** A member who can be chosen as the seller of an order. */
export interface TeamSeller {
  userId: string;
  name: string;
  role: Role;
}

/** Default values for the fields of a new order. */
export const orderDefaults = {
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
