import type { DayKey } from '../dates/days.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { StockMovement } from '../products/records.ts';
import type { Measure } from '../products/units.ts';

/** `ordered`: confirmed to the supplier, so that it has to be paid. `received`: nothing more will arrive. */
export const purchaseStatuses = ['draft', 'ordered', 'received', 'canceled'] as const;
export type PurchaseStatus = (typeof purchaseStatuses)[number];

/** Goods bought from a supplier. */
export interface Purchase {
  id: string;
  /** Running, per store. */
  number: number;
  status: PurchaseStatus;
  supplierId: string | null;
  supplierName: string | null;
  invoiceNumber: string | null;
  /** The 44 digits of the NF-e. */
  invoiceKey: string | null;
  issueDate: DayKey | null;
  expectedDate: DayKey | null;
  freightCents: number;
  /** Insurance, IPI, ICMS-ST: whatever else the pieces cost. */
  otherCostsCents: number;
  discountCents: number;
  paymentMethod: PaymentMethodType | null;
  installments: PurchaseInstallment[];
  notes: string | null;
  items: PurchaseItem[];
  totalCents: number;
  createdAt: string;
  receiveProgress: ReceiveProgress;
  /** 0 to 100, and 1 to 99 while only some of it has arrived. */
  receivedPercent: number;
  receivedAt: string | null;
  receivedByName: string | null;
  canceledAt: string | null;
  can: PurchaseActions;
  /** What keeps it from being received, to read. */
  issues: string[];
  movements: PurchaseMovement[];
  payables: PurchasePayable[];
}

export type ReceiveProgress = 'none' | 'partial' | 'complete';

export interface PurchaseItem {
  id: string;
  /** None until the line is linked to the shop's products. */
  productId: string | null;
  variantId: string | null;
  productName: string | null;
  variantName: string | null;
  /** The variant's SKU, or else the product's code. */
  productCode: string | null;
  thumbUrl: string | null;
  productHasVariants: boolean | null;
  productUnit: string | null;
  /** As the invoice calls it. */
  description: string;
  /** What its invoice adds to it, such as how many there are of each size. */
  note?: string | null | undefined;
  supplierCode: string | null;
  barcode: string | null;
  /** In which it was bought. */
  unit: string;
  quantity: number;
  /** As its invoice counts it, often in two ways: 4 sacks, taxed as 60 kilos. */
  measures?: readonly Measure[] | undefined;
  /** On the invoice, before freight and other costs. */
  unitCostCents: number;
  discountCents: number;
  /** The value of the line as the invoice prints it. */
  grossCents: number | null;
  totalCents: number;
  /** All that has arrived so far. */
  receivedQty: number;
  /** With its share of freight, other costs and discount. At this cost it enters the stock. */
  landedUnitCostCents: number;
  /** It has no product yet, or no variant of one that has variants. */
  needsLink: boolean;
  /** It was bought in another unit than the product is sold in. */
  unitMismatch: boolean;
  /** What arrives of it is added to a balance. Nobody counts products without stock control. */
  entersStock: boolean;
}

export interface PurchaseInstallment {
  dueDate: DayKey;
  amountCents: number;
  /** Such as a down payment. */
  paid: boolean;
}

/** What may be done with a purchase now, by whoever asked. */
export interface PurchaseActions {
  edit: boolean;
  confirm: boolean;
  receive: boolean;
  cancel: boolean;
  delete: boolean;
  /** The new sale prices may be shown. */
  pricePreview: boolean;
}

/** What a receipt brought into the stock. */
export interface PurchaseMovement
  extends Pick<
    StockMovement,
    'id' | 'variantName' | 'createdAt' | 'userName' | 'quantity' | 'balanceAfter'
  > {
  /** None once the product was deleted. */
  productId: string | null;
  productName: string;
}

/** What the shop owes for a purchase, as its books have it. */
export interface PurchasePayable {
  id: string;
  /** From 1. */
  installment: number;
  installments: number;
  dueDate: DayKey;
  amountCents: number;
  status: 'pending' | 'paid' | 'canceled';
  overdue: boolean;
}

/** A row of the purchases list. */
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
  /** How many lines it has. */
  itemsCount: number;
}

/** Comes with every page of the list. */
export interface PurchaseListTotals {
  /** Without the canceled ones, unless they are asked for. */
  count: number;
  totalCents: number;
  /** Whatever status is asked for. */
  byStatus: Record<PurchaseStatus, { count: number }>;
}

export interface PurchaseReceiveResult {
  purchase: Purchase;
  /** What entered now. */
  received: { itemId: string; quantity: number }[];
  /** When a draft is received at once, it has to be paid from then on. */
  payablesCreated: number;
}
