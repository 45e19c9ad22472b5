import {
  allocateLandedCost,
  type DayKey,
  joined,
  type LandedCost,
  type Purchase,
  type PurchaseItem,
  type PurchaseTotals,
  purchaseLineTotalCents,
  roundQty,
  sumPurchaseTotals,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { searchText } from '../database/where.ts';
import type { LaterSale } from './nfe/readInvoice.ts';

/** What the invoice says of a line, and what has arrived of it. */
export interface StoredPurchaseItem
  extends Pick<
    PurchaseItem,
    | 'id'
    | 'productId'
    | 'variantId'
    | 'description'
    | 'note'
    | 'supplierCode'
    | 'barcode'
    | 'unit'
    | 'quantity'
    | 'measures'
    | 'unitCostCents'
    | 'discountCents'
    | 'grossCents'
    | 'receivedQty'
  > {
  /** What the shop calls the goods, by which the purchase is found. */
  goodsName: string | null;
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
  /** Absent where no invoice was read in, or before this was kept. */
  laterSale?: LaterSale | null;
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

/** What a piece of each line costs as it comes. Freight alone is no price. */
export const arrivingCostsOf = (purchase: StoredPurchase): number[] =>
  landedCostsOf(purchase).map(({ landedUnitCostCents }, index) =>
    purchase.items[index]?.unitCostCents ? landedUnitCostCents : 0,
  );

/** Neither given up nor at its end. */
export const isUnderWay = ({ status }: StoredPurchase) =>
  status === 'draft' || status === 'ordered';

export const piecesToCome = ({ quantity, receivedQty }: StoredPurchaseItem) =>
  roundQty(quantity - receivedQty);

/** Nothing more will come, so that there is nothing left to do. */
export const hasAllArrived = (items: readonly StoredPurchaseItem[]) =>
  items.length > 0 && items.every((item) => piecesToCome(item) <= 0);

/** What stock and books call it. */
export const titleOf = ({ number, supplierName }: StoredPurchase) =>
  joined(' - ', [`Compra #${number}`, supplierName]);

/** Some write "001520" for invoice 1520. */
export const invoiceNumberKey = (number: string) => number.toLowerCase().replace(/^0+(?=.)/, '');

export const purchases = new Collection('purchases', {
  columns: (purchase: StoredPurchase) => ({
    companyId: purchase.companyId,
    number: purchase.number,
    status: purchase.status,
    supplierId: purchase.supplierId,
    day: purchase.issueDate ?? purchase.createdOn,
    totalCents: totalsOf(purchase).totalCents,
    invoiceKey: purchase.invoiceKey,
    invoiceNumber: purchase.invoiceNumber && invoiceNumberKey(purchase.invoiceNumber),
    shownTexts: searchText(
      `#${purchase.number}`,
      purchase.invoiceNumber && `NF ${purchase.invoiceNumber}`,
      purchase.supplierName,
      ...purchase.items.flatMap(({ description, goodsName }) => [description, goodsName]),
    ),
  }),
  indexes: [
    ['companyId', 'number', 'status', 'supplierId', 'day', 'totalCents', 'shownTexts'],
    ['companyId', 'status', 'totalCents'],
    ['companyId', 'invoiceKey'],
    ['companyId', 'supplierId', 'number', 'status', 'totalCents', 'day', 'invoiceNumber'],
  ],
});

/** Without its lines: there may be hundreds, and lists of movements ask for each of theirs. */
export function numberOfPurchase(db: Db, id: string | null): number | null {
  if (id === null) return null;
  return purchases.groups(db, { id }, { by: ['number'] })[0]?.number ?? null;
}
