import {
  allocateLandedCost,
  type DayKey,
  type LandedCost,
  type Purchase,
  type PurchaseItem,
  type PurchaseTotals,
  purchaseLineTotalCents,
  roundQty,
  sumPurchaseTotals,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { searchText } from '../database/where.ts';

/** What the invoice says of a line, and what has arrived of it. */
export interface StoredPurchaseItem
  extends Pick<
    PurchaseItem,
    | 'id'
    | 'productId'
    | 'variantId'
    | 'description'
    | 'supplierCode'
    | 'barcode'
    | 'unit'
    | 'quantity'
    | 'unitCostCents'
    | 'discountCents'
    | 'grossCents'
    | 'receivedQty'
  > {
  /** The average cost when the first piece arrived. Absent until then. */
  costBeforeCents?: number | null;
}

export interface StoredPurchase
  extends Pick<
    Purchase,
    | 'id'
    | 'number'
    | 'status'
    | 'supplierId'
    | 'invoiceNumber'
    | 'invoiceKey'
    | 'issueDate'
    | 'expectedDate'
    | 'freightCents'
    | 'otherCostsCents'
    | 'discountCents'
    | 'paymentMethod'
    | 'installments'
    | 'notes'
    | 'createdAt'
    | 'receivedAt'
    | 'canceledAt'
  > {
  companyId: string;
  items: StoredPurchaseItem[];
  /** Whoever ended the receipt. */
  receivedById: string | null;
  /** The day of `createdAt` in the store's time zone, for invoices without a day. */
  createdOn: DayKey;
  /** By which it is found, beside its own texts. */
  supplierName: string | null;
}

const bought = ({ items }: StoredPurchase) =>
  items.map((item) => ({ quantity: item.quantity, totalCents: purchaseLineTotalCents(item) }));

export const totalsOf = (purchase: StoredPurchase): PurchaseTotals =>
  sumPurchaseTotals(bought(purchase), purchase);

/** One for each line, in their order. */
export const landedCostsOf = (purchase: StoredPurchase): LandedCost[] =>
  allocateLandedCost(bought(purchase), purchase);

export const piecesToCome = ({ quantity, receivedQty }: StoredPurchaseItem) =>
  roundQty(quantity - receivedQty);

export const purchases = new Collection('purchases', {
  columns: (purchase: StoredPurchase) => ({
    companyId: purchase.companyId,
    number: purchase.number,
    status: purchase.status,
    supplierId: purchase.supplierId,
    day: purchase.issueDate ?? purchase.createdOn,
    totalCents: totalsOf(purchase).totalCents,
    invoiceKey: purchase.invoiceKey,
    invoiceNumber: purchase.invoiceNumber,
    words: searchText(
      String(purchase.number),
      purchase.invoiceNumber,
      purchase.supplierName,
      ...purchase.items.map(({ description }) => description),
    ),
  }),
  indexes: [
    ['companyId', 'number', 'status', 'supplierId', 'day', 'totalCents', 'words'],
    ['companyId', 'status', 'totalCents'],
    ['companyId', 'invoiceKey'],
    ['companyId', 'supplierId', 'invoiceNumber', 'status', 'totalCents', 'day'],
  ],
});
