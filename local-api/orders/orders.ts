import type { Order, OrderItem, OrderPayment, SaleTotals } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { searchText } from '../database/where.ts';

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

/** Written through `keepOrder` alone. */
export const orders = new Collection('orders', {
  columns: (order: StoredOrder) => ({
    companyId: order.companyId,
    number: order.number,
    status: order.status,
    isConditional: order.isConditional,
    createdAt: order.createdAt,
    completedAt: order.completedAt,
    sellerId: order.sellerId,
    recordedById: order.recordedById,
    customerId: order.customerId,
    customerText: searchText(order.customerName),
    couponCode: order.couponCode,
    totalCents: order.totalCents,
  }),
  indexes: [
    ['companyId', 'number'],
    ['companyId', 'status', 'isConditional'],
    ['companyId', 'createdAt', 'completedAt', 'sellerId', 'recordedById', 'customerText', 'number'],
    ['customerId', 'status', 'completedAt', 'totalCents', 'couponCode'],
  ],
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
