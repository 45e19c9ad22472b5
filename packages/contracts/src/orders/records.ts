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

/** Number and total of the sales that match the filters of a list. Canceled sales don't count. */
export interface SalesSummary {
  salesCount: number;
  totalCents: number;
  /** Whether some of the sales were also paid with other methods than the one in the filter. */
  hasOtherMethods: boolean;
  /** Whether sales of the site are included. Always false for users who see the sales of the whole team. */
  hasSiteSales: boolean;
  /** Whether sales are included that the user entered for colleagues. Always false for the same users. */
  hasSalesForColleagues: boolean;
}

/** A row of the order list: a counter sale, an order or a *condicional*. */
export interface OrderListItem {
  id: string;
  /** Number of the order, counted from 1 in each store. */
  number: number;
  source: OrderSource;
  status: OrderStatus;
  /**
   * True for a *condicional*: the customer takes the pieces home to try them on, and pays only for those that she
   * keeps.
   */
  isConditional: boolean;
  conditionalDueAt: string | null;
  createdAt: string;
  /** Time at which the order became a sale. Null: it is still open, or was canceled before it became a sale. */
  completedAt: string | null;
  cancelReason: string | null;
  customerName: string | null;
  customerPhone: string | null;
  /** Member who sold the goods. Another member may have entered the order. */
  sellerName: string | null;
  /** Short list of the items: "2x Top nadador preto (M), Garrafa térmica". */
  itemsPreview: string;
  /** Sum of the quantities of all items. */
  itemsCount: number;
  /** Null: no notes. Absent: unknown. */
  notes?: string | null;
  /** Pieces that an order in progress needs but that aren't in stock. Absent: unknown. */
  missing?: MissingPiece[];
  totalCents: number;
  /** Sale value of the returned pieces, without exchanged ones. Absent: unknown. */
  returnedCents?: number;
  /** True: all pieces were returned, so the order no longer counts as a sale. */
  isUndone?: boolean;
  /** Sum of the payments, without reversed ones. */
  paidCents: number;
  /** Amount still to be paid for the pieces that weren't returned. Absent: unknown. */
  dueCents?: number;
  /** Fiado of this order that the customer hasn't paid yet. Absent: unknown. */
  owedOnAccountCents?: number;
  paymentStatus: PaymentStatus;
  /** Methods of the payments, without reversed ones. */
  paymentMethods: PaymentMethodType[];
  /**
   * Names of the payment methods. Store credit and fiado are the same method, but have different names. Absent:
   * unknown.
   */
  paymentNames?: string[];
  /** True: the customer chose to pay online, on the order's public page. */
  payOnline: boolean;
  paidOnline: boolean;
  pendingCharge: PendingCharge | null;
  paymentExpiresAt: string | null;
  deliveryType: DeliveryType;
  /** Delivery option: `pickup`, `local`, `pac`, `sedex` or one that the store defined. */
  shippingMethod: string | null;
  /** Null: no delivery fee was calculated. Absent: unknown. */
  shippingQuote?: Pick<ShippingQuote, 'toAgree'> | null;
  /** URL of the page on which the customer follows the order. */
  publicUrl: string;
}

type OpenOrderStatus = Exclude<OrderStatus, 'completed' | 'canceled'>;

/** Number of orders in each open status. A *condicional* is counted only in `conditional`. */
export interface OrderCounts extends Record<OpenOrderStatus, number> {
  active: number;
  conditional: number;
}
