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
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';
import type { LaterSale } from './nfe/readInvoice.ts';

/** Item of a purchase, with the data from the invoice and the quantity received so far. */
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
  /** Name of the linked product or variant, stored for the search. Null: not linked. */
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
  /** Data on a sale for later delivery. Null or absent: an ordinary sale, or no imported invoice. */
  laterSale?: LaterSale | null;
  /** User who completed the receipt. Null: not completed. */
  receivedById: string | null;
  /** Date of `createdAt` in the store's time zone. It replaces a missing `issueDate`. */
  createdOn: DayKey;
  /** Current name of the supplier, stored for the search. */
  supplierName: string | null;
}

const bought = ({ items }: StoredPurchase) =>
  items.map((item) => ({ quantity: item.quantity, totalCents: purchaseLineTotalCents(item) }));

export const totalsOf = (purchase: StoredPurchase): PurchaseTotals =>
  sumPurchaseTotals(bought(purchase), purchase);

/** Returns the cost of each item with its share of freight, other costs and discount. */
export const landedCostsOf = (purchase: StoredPurchase): LandedCost[] =>
  allocateLandedCost(bought(purchase), purchase);

/**
 * Returns the unit cost at which each item enters the stock, with its share of freight, other costs and discount. 0:
 * the item has no price, so its cost is unknown even if it has freight.
 */
export const landedUnitCostsOf = (purchase: StoredPurchase): number[] =>
  landedCostsOf(purchase).map(({ landedUnitCostCents }, index) =>
    purchase.items[index]?.unitCostCents ? landedUnitCostCents : 0,
  );

/** Tells whether goods can still be received: the purchase is neither canceled nor completed. */
export const isOpenPurchase = ({ status }: StoredPurchase) =>
  status === 'draft' || status === 'ordered';

export const piecesToCome = ({ quantity, receivedQty }: StoredPurchaseItem) =>
  roundQty(quantity - receivedQty);

/** Tells whether all items have arrived in full. False for a purchase without items. */
export const hasAllArrived = (items: readonly StoredPurchaseItem[]) =>
  items.length > 0 && items.every((item) => piecesToCome(item) <= 0);

/** Returns the name of a purchase in stock movements and in the books: "Compra #12 - Malhas do Vale". */
export const titleOf = ({ number, supplierName }: StoredPurchase) =>
  joined(' - ', [`Compra #${number}`, supplierName]);

/** Returns an invoice number for comparison, without leading zeros: "001520" and "1520" are the same invoice. */
export const invoiceNumberKey = (number: string) => number.toLowerCase().replace(/^0+(?=.)/, '');

const shownTextsOf = ({ number, invoiceNumber, supplierName, items }: StoredPurchase) => [
  `#${number}`,
  invoiceNumber && `NF ${invoiceNumber}`,
  supplierName,
  ...items.flatMap(({ description, goodsName }) => [description, goodsName]),
];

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
    shownTexts: searchText(...shownTextsOf(purchase)),
    similarText: similarText(...shownTextsOf(purchase)),
  }),
  indexes: [
    ['companyId', 'number', 'status', 'supplierId', 'day', 'totalCents', 'shownTexts'],
    ['companyId', 'similarText'],
    ['companyId', 'status', 'totalCents'],
    ['companyId', 'invoiceKey'],
    ['companyId', 'supplierId', 'number', 'status', 'totalCents', 'day', 'invoiceNumber'],
  ],
});

/**
 * Returns a purchase's number without reading its items, since lists of stock movements need the numbers of many
 * purchases.
 */
export function purchaseNumberOf(db: Db, id: string | null): number | null {
  if (id === null) return null;
  return purchases.groups(db, { id }, { by: ['number'] })[0]?.number ?? null;
}
