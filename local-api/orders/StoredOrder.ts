import type { Order, OrderItem, OrderPayment, SaleTotals } from '@torvi/contracts';

/**
 * An order as it is kept. Customer, seller and goods stay as they were, whatever becomes of their own
 * records.
 */
export interface StoredOrder
  extends Omit<SaleTotals, 'costTotalCents'>,
    Omit<
      Order,
      | keyof SaleTotals
      | 'publicUrl'
      | 'items'
      | 'payments'
      | 'paidCents'
      | 'dueCents'
      | 'owedOnAccountCents'
      | 'refundedCashCents'
      | 'refundEntryId'
      | 'creditCents'
      | 'debtCents'
      | 'reversal'
      | 'changeCents'
      | 'paymentStatus'
      | 'charges'
    > {
  companyId: string;
  /** The user credited with the sale. */
  sellerId: string | null;
  /** The user who rang it up. */
  recordedById: string | null;
  /** The user who took the order, or the lent bag, to its end. */
  completedById?: string;
  /** The coupon behind the code, which may be renamed. Orders from before it was kept have only the code. */
  couponId: string | null;
  items: StoredOrderItem[];
  payments: StoredPayment[];
  /** Its pieces have left the shelf. */
  hasTakenStock: boolean;
  /** What was given back for returned pieces, of the payments in force. */
  refundedCents: number;
  /** What they had been sold for, paid or not. Orders from before it was kept have only the refund. */
  returnedCents?: number;
  /** What the shop had of the customer when it canceled the order, and chose to keep. */
  depositCents?: number;
}

export interface StoredOrderItem extends OrderItem {
  /** Null for goods that were typed in at the counter. */
  productId: string | null;
  variantId: string | null;
  unitCostCents: number | null;
  /** When its goods cost that. Without it, as the order was made. */
  costedAt?: string;
  /** Of the returned pieces, those that the customer only swapped for others. */
  swappedQty?: number;
}

export interface StoredPayment extends OrderPayment {
  /** The store's own method. */
  methodId: string | null;
  reference: string | null;
  /** What the customer had back of it for returned pieces. */
  refundedCents?: number;
}
