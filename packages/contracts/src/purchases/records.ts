import type { DayKey } from '../dates/days.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { StockMovement } from '../products/records.ts';
import type { Measure } from '../products/units.ts';

/** `ordered`: confirmed to the supplier, so the store has to pay. `received`: no more goods will arrive. */
export const purchaseStatuses = ['draft', 'ordered', 'received', 'canceled'] as const;
export type PurchaseStatus = (typeof purchaseStatuses)[number];

export interface Purchase {
  id: string;
  /** Number of the purchase, counted from 1 in each store. */
  number: number;
  status: PurchaseStatus;
  supplierId: string | null;
  supplierName: string | null;
  invoiceNumber: string | null;
  /** Access key of the NF-e: 44 characters. */
  invoiceKey: string | null;
  issueDate: DayKey | null;
  expectedDate: DayKey | null;
  freightCents: number;
  /** Other costs on the invoice, such as insurance and the taxes IPI and ICMS-ST. */
  otherCostsCents: number;
  discountCents: number;
  paymentMethod: PaymentMethodType | null;
  installments: PurchaseInstallment[];
  notes: string | null;
  items: PurchaseItem[];
  totalCents: number;
  createdAt: string;
  receiveProgress: ReceiveProgress;
  /** Percentage of the goods that has arrived. 1 to 99 if only a part has arrived. */
  receivedPercent: number;
  receivedAt: string | null;
  receivedByName: string | null;
  canceledAt: string | null;
  can: PurchaseActions;
  /** Texts that tell the user why the goods can't be received yet. */
  issues: string[];
  movements: PurchaseMovement[];
  payables: PurchasePayable[];
}

export type ReceiveProgress = 'none' | 'partial' | 'complete';

export interface PurchaseItem {
  id: string;
  /** Null: the line isn't linked to a product yet. */
  productId: string | null;
  variantId: string | null;
  productName: string | null;
  variantName: string | null;
  /** SKU of the variant, or else the code of the product. */
  productCode: string | null;
  thumbUrl: string | null;
  productHasVariants: boolean | null;
  productUnit: string | null;
  /** Name of the goods on the invoice. */
  description: string;
  /** Additional text on the invoice, such as the quantity of each size. */
  note?: string | null | undefined;
  supplierCode: string | null;
  barcode: string | null;
  /** Unit in which the goods were bought. */
  unit: string;
  quantity: number;
  /** Quantities on the invoice, often in two units: 4 sacks, taxed as 60 kg. */
  measures?: readonly Measure[] | undefined;
  /** Unit cost on the invoice, without freight and other costs. */
  unitCostCents: number;
  discountCents: number;
  /** Value of the line as printed on the invoice, before its discount. */
  grossCents: number | null;
  totalCents: number;
  /** Total quantity that has arrived so far. */
  receivedQty: number;
  /** Unit cost including the line's share of freight, other costs and discount. The stock is valued at this cost. */
  landedUnitCostCents: number;
  /** True: the line isn't linked to a product, or to a variant if the product has variants. */
  needsLink: boolean;
  /** True: the purchase and the product have different units, such as boxes and pieces. */
  unitMismatch: boolean;
  /** True: received goods are added to the stock. False for products without stock control. */
  entersStock: boolean;
}

export interface PurchaseInstallment {
  dueDate: DayKey;
  amountCents: number;
  /** True: already paid, such as a down payment. */
  paid: boolean;
}

/** Actions that the signed-in user can take on this purchase now. */
export interface PurchaseActions {
  edit: boolean;
  confirm: boolean;
  receive: boolean;
  cancel: boolean;
  delete: boolean;
  /** True: the user may see suggested sale prices. */
  pricePreview: boolean;
}

/** A stock movement that this purchase caused. */
export interface PurchaseMovement
  extends Pick<
    StockMovement,
    'id' | 'variantName' | 'createdAt' | 'userName' | 'quantity' | 'balanceAfter'
  > {
  /** Null: the product was deleted. */
  productId: string | null;
  productName: string;
}

/** An instalment that the store has to pay for a purchase, as booked in the finances. */
export interface PurchasePayable {
  id: string;
  /** Number of this instalment, from 1 to `installments`. */
  installment: number;
  installments: number;
  dueDate: DayKey;
  amountCents: number;
  status: 'pending' | 'paid' | 'canceled';
  overdue: boolean;
}

/** A row of the purchase list. */
export interface PurchaseSummary
  extends Pick<
    Purchase,
    | 'id'
    | 'number'
    | 'status'
    | 'supplierName'
    | 'invoiceNumber'
    | 'issueDate'
    | 'expectedDate'
    | 'createdAt'
    | 'totalCents'
    | 'receiveProgress'
    | 'receivedPercent'
  > {
  /** Number of lines, not of pieces. */
  itemsCount: number;
}

/** Totals for the whole list, sent with each of its pages. */
export interface PurchaseListTotals {
  /** Number of purchases. Canceled ones count only if the filter asks for them. */
  count: number;
  totalCents: number;
  /** Number of purchases in each status, even if the list shows only one status. */
  byStatus: Record<PurchaseStatus, { count: number }>;
}

export interface PurchaseReceiveResult {
  purchase: Purchase;
  /** Quantities that this request added. */
  received: { itemId: string; quantity: number }[];
  /** Number of bills that this request created. 0 if the purchase was already confirmed, because its bills existed. */
  payablesCreated: number;
}
