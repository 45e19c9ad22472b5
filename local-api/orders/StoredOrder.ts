import type { Order, OrderItem, OrderPayment, SaleTotals } from '@torvi/contracts';

/** Order as the database keeps it. Names of customer, seller and goods stay as they were at the time of the order. */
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
      | 'isCounted'
      | 'reversal'
      | 'changeCents'
      | 'paymentStatus'
      | 'charges'
    > {
  companyId: string;
  /** User credited with the sale. Null: nobody, such as for an order from the catalogue. */
  sellerId: string | null;
  /** User who entered the order. Null: the customer ordered in the catalogue. */
  recordedById: string | null;
  /** User who completed the order later, or closed the conditional. Absent: sold at once, or not completed. */
  completedById?: string;
  /** Id of the coupon, whose code may change later. Null: no coupon, or only its code is known. */
  couponId: string | null;
  items: StoredOrderItem[];
  payments: StoredPayment[];
  /** True: the order's pieces have been deducted from the stock. */
  hasTakenStock: boolean;
  /** Amount refunded in cash or as credit. Reversed payments and their refunds don't count. */
  refundedCents: number;
  /** Price of the returned pieces, whether it was paid or not. Absent: equal to `refundedCents`. */
  returnedCents?: number;
  /** Amount that the store kept when the order was canceled. Absent: nothing was kept. */
  depositCents?: number;
}

export interface StoredOrderItem extends OrderItem {
  /** Null: the item isn't a registered product; its name was typed in. */
  productId: string | null;
  variantId: string | null;
  unitCostCents: number | null;
  /** Time at which the product had the cost `unitCostCents`. Absent: the time of the order. */
  costedAt?: string;
  /** Part of `returnedQty` that was exchanged for the same goods. It still counts as sold. */
  swappedQty?: number;
}

export interface StoredPayment extends OrderPayment {
  /** Id of the payment method in the store's settings. */
  methodId: string | null;
  reference: string | null;
  /** Part of this payment that was refunded, in cash or as credit. */
  refundedCents?: number;
}
