import type { Order, OrderItem, OrderPayment, SaleTotals } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/**
 * An order as it is kept. Customer, seller and goods stay as they were, whatever becomes of their own
 * records.
 */
export interface StoredOrder
  extends SaleTotals,
    Omit<
      Order,
      | keyof SaleTotals
      | 'publicUrl'
      | 'items'
      | 'payments'
      | 'paidCents'
      | 'changeCents'
      | 'paymentStatus'
      | 'charges'
    > {
  companyId: string;
  /** The user credited with the sale. */
  sellerId: string | null;
  /** The user who rang it up. */
  recordedById: string | null;
  items: StoredOrderItem[];
  payments: StoredPayment[];
  /** Its pieces have left the shelf. */
  hasTakenStock: boolean;
  /** What was given back for returned pieces. */
  refundedCents: number;
}

export interface StoredOrderItem extends OrderItem {
  /** Null for goods that were typed in at the counter. */
  productId: string | null;
  variantId: string | null;
  unitCostCents: number | null;
}

export interface StoredPayment extends OrderPayment {
  /** The store's own method. */
  methodId: string | null;
  reference: string | null;
}

export const orders = new Collection<StoredOrder>('orders', {
  store: (order) => order.companyId,
  key: (order) => order.customerId,
});

/** What every order has until it is told otherwise. */
export const plainOrder = {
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
  recordedById: null,
  discountReason: null,
  couponCode: null,
  payments: [],
  payOnline: false,
  paidOnline: false,
  paymentExpiresAt: null,
  pendingCharge: null,
  hasTakenStock: false,
  refundedCents: 0,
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

/** Everything but its number, which it gets when it is booked. */
export type NewOrder = Omit<StoredOrder, 'number'>;

export function addOrder(db: Db, order: NewOrder): StoredOrder {
  const last = orders.lastOfStore(db, order.companyId);
  return orders.put(db, { ...order, number: (last?.number ?? 0) + 1 });
}
