import type {
  DeliveryType,
  OrderSource,
  OrderStatus,
  PaymentMethodType,
  PendingCharge,
  SaleLine,
  SaleTotals,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { DeliveryAddress, ShippingQuote } from './delivery.ts';

/**
 * A counter sale, an order to prepare, a catalogue order or a conditional. Customer, seller and goods
 * are kept as they were, whatever becomes of their own records.
 */
export interface StoredOrder extends SaleTotals {
  id: string;
  companyId: string;
  /** Counts up within the store. */
  number: number;
  /** Made on the device, so that a sale sent twice is booked once. */
  clientRequestId: string | null;
  source: OrderSource;
  status: OrderStatus;
  /** Pieces lent to the customer to try at home. */
  isConditional: boolean;
  conditionalDueAt: string | null;
  createdAt: string;
  /** From then on it is a sale. */
  completedAt: string | null;
  canceledAt: string | null;
  cancelReason: string | null;
  createdOffline: boolean;
  customerId: string | null;
  customerName: string | null;
  customerPhone: string | null;
  customerEmail: string | null;
  /** The user credited with the sale. */
  sellerId: string | null;
  sellerName: string | null;
  items: StoredOrderItem[];
  discountReason: string | null;
  couponCode: string | null;
  /** Oldest first, here and in `events`. */
  payments: StoredPayment[];
  /** The customer chose to pay on the order's page. */
  payOnline: boolean;
  paidOnline: boolean;
  paymentExpiresAt: string | null;
  pendingCharge: PendingCharge | null;
  deliveryType: DeliveryType;
  /** `pickup`, `local`, `pac`, `sedex` or another option of the store. */
  shippingMethod: string | null;
  shippingQuote: ShippingQuote | null;
  deliveryAddress: DeliveryAddress | null;
  deliveryNotes: string | null;
  scheduledFor: string | null;
  carrier: string | null;
  trackingCode: string | null;
  notes: string | null;
  events: StoredOrderEvent[];
}

export interface StoredOrderItem extends SaleLine {
  id: string;
  /** Null for goods that were typed in at the counter. */
  productId: string | null;
  variantId: string | null;
  name: string;
  variantName: string | null;
  sku: string | null;
  imageUrl: string | null;
  unit: string;
  returnedQty: number;
  totalCents: number;
  notes: string | null;
}

export interface StoredPayment {
  id: string;
  method: PaymentMethodType;
  /** The store's own method, and its name at that time. */
  methodId: string | null;
  label: string | null;
  amountCents: number;
  /** The cash handed over. */
  receivedCents: number | null;
  changeCents: number;
  installments: number;
  reference: string | null;
  paidAt: string;
  /** Set when it was reversed: it no longer counts. */
  canceledAt: string | null;
}

export interface StoredOrderEvent {
  id: string;
  type:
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
  toStatus: OrderStatus | null;
  message: string | null;
  userName: string | null;
  createdAt: string;
}

export const orders = new Collection<StoredOrder>('orders', {
  store: (order) => order.companyId,
  key: (order) => order.customerId,
});

/** What every order has until it is told otherwise. */
export const plainOrder = {
  clientRequestId: null,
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
  sellerId: null,
  sellerName: null,
  discountReason: null,
  couponCode: null,
  payments: [],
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
} satisfies Partial<StoredOrder>;
