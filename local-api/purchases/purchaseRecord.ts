/*
 * Turns a stored purchase into a short summary or a full record, without writing anything. Both
 * take the total and the progress from the same helpers, so they agree. The record also reads the
 * books, the stock movements, the products and the users, and adds the actions that the purchase's
 * state allows.
 */
import {
  type Purchase,
  type PurchaseItem,
  type PurchaseMovement,
  type PurchaseSummary,
  purchaseLineTotalCents,
  type ReceiveProgress,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { users } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import { thumbUrlOf } from '../media/media.ts';
import { linkedProduct, products } from '../products/products.ts';
import { countsArrivals, movements } from '../products/stock.ts';
import type { Call } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import { currentPlan, isSettled, payableRecord, payablesOf } from './payables.ts';
import {
  hasAllArrived,
  isOpenPurchase,
  landedCostsOf,
  type StoredPurchase,
  type StoredPurchaseItem,
  totalsOf,
} from './purchases.ts';
import { goodsOf, issuesOf } from './receivePurchase.ts';

/**
 * Works from the purchase alone, without the database, so it can't tell what is paid or overdue.
 */
export function purchaseSummary(purchase: StoredPurchase): PurchaseSummary {
  const { id, number, status, supplierName, invoiceNumber, issueDate, expectedDate } = purchase;
  return {
    id,
    number,
    status,
    supplierName,
    invoiceNumber,
    issueDate,
    expectedDate,
    createdAt: purchase.createdAt,
    itemsCount: purchase.items.length,
    totalCents: totalsOf(purchase).totalCents,
    ...progressOf(purchase),
  };
}

/** Returns how much of a purchase has arrived. A partial receipt always shows from 1 to 99 %, whatever the rounding. */
function progressOf({
  items,
}: StoredPurchase): Pick<Purchase, 'receiveProgress' | 'receivedPercent'> {
  const bought = sumOf(items, ({ quantity }) => quantity);
  const received = sumOf(items, ({ receivedQty }) => receivedQty);
  const progress = (receiveProgress: ReceiveProgress, receivedPercent: number) => ({
    receiveProgress,
    receivedPercent,
  });
  // The exact cases return first, so that only a partial receipt is divided and 0 / 0 can't occur.
  if (hasAllArrived(items)) return progress('complete', 100);
  if (received === 0) return progress('none', 0);
  const percent = Math.round((received / bought) * 100);
  // 1 of 300 pieces rounds to 0 and becomes 1, while 299 of 300 rounds to 100 and becomes 99.
  return progress('partial', Math.min(99, Math.max(1, percent)));
}

export function purchaseRecord(call: Call, purchase: StoredPurchase): Purchase {
  const { db } = call;
  // The fields named here stay out of the record. A field added to the stored purchase goes out
  // with `stored` unless it is named here too.
  const { companyId, createdOn, receivedById, laterSale, items, ...stored } = purchase;
  // Costs are matched to items by index, so both lists must keep the same order.
  const landed = landedCostsOf(purchase);
  const payables = payablesOf(db, purchase);
  // The store's time zone decides the day. A pending payable due today isn't overdue yet.
  const today = todayInZone(currentStore(call).timezone);
  // The spread must come first, so that the installments from the books replace the stored ones.
  return {
    ...stored,
    installments: currentPlan(db, purchase),
    items: items.map((item, index) =>
      itemRecord(db, item, landed[index]?.landedUnitCostCents ?? 0),
    ),
    totalCents: totalsOf(purchase).totalCents,
    ...progressOf(purchase),
    receivedByName: users.get(db, receivedById)?.name ?? null,
    can: actionsOf(call, purchase),
    issues: issuesOf(db, purchase),
    movements: movementsOf(db, purchase),
    payables: payables.map((entry) => payableRecord(entry, today)),
  };
}

/**
 * Without a product, its name, code, unit and `productHasVariants` are null, which differs from
 * false for a product without variants. The variant's SKU goes before the product's code. A
 * blocked line gets either `needsLink` or `unitMismatch`, never both.
 */
function itemRecord(db: Db, line: StoredPurchaseItem, landedUnitCostCents: number): PurchaseItem {
  const { goodsName, ...item } = line;
  const goods = goodsOf(db, line);
  const { product } = goods;
  const variant = product?.variants.find(({ id }) => id === item.variantId);
  return {
    ...item,
    productName: product?.name ?? null,
    variantName: variant?.name ?? null,
    productCode: variant?.sku ?? product?.code ?? null,
    thumbUrl: thumbUrlOf(db, product?.mediaIds),
    productHasVariants: product ? product.variants.length > 0 : null,
    productUnit: product?.unit ?? null,
    totalCents: purchaseLineTotalCents(item),
    landedUnitCostCents,
    needsLink: goods.isBlocked && goods.needsLink,
    unitMismatch: goods.isBlocked && !goods.needsLink,
    entersStock: product !== undefined && countsArrivals(db, product),
  };
}

/**
 * Only `pricePreview` looks at the user's permissions; the other actions follow from the purchase
 * alone. With 4 of 10 pieces received, an open purchase can still be edited and received, but no
 * longer canceled.
 */
export function actionsOf(call: Call, purchase: StoredPurchase): Purchase['can'] {
  const { status, items } = purchase;
  const isOpen = isOpenPurchase(purchase);
  const hasArrived = items.some(({ receivedQty }) => receivedQty > 0);
  const isLinked = items.some(({ productId }) => productId !== null);
  const maySetPrices = call.can('products.manage') && call.can('products.view_cost');
  return {
    // A received purchase can still be changed while pieces are missing, so that they can be removed and aren't owed.
    // It can also be changed until it is paid, because a wrong cost is often noticed only with the bill.
    edit:
      isOpen || (status === 'received' && (!hasAllArrived(items) || !isSettled(call.db, purchase))),
    confirm: status === 'draft' && items.length > 0,
    receive: isOpen && items.length > 0,
    cancel: isOpen && !hasArrived,
    delete: status === 'draft',
    pricePreview: maySetPrices && isLinked && (isOpen || hasArrived),
  };
}

/**
 * Names are looked up now, with an empty string for a product that isn't found and null for a
 * user. The variant's name comes from the movement itself.
 */
function movementsOf(db: Db, { id }: StoredPurchase): PurchaseMovement[] {
  return movements
    .find(db, { purchaseId: id }, { order: '-position' })
    .map(({ productId, variantName, createdAt, userId, quantity, balanceAfter, ...movement }) => ({
      id: movement.id,
      productId: linkedProduct(db, productId),
      productName: products.get(db, productId)?.name ?? '',
      variantName,
      createdAt,
      userName: users.get(db, userId)?.name ?? null,
      quantity,
      balanceAfter,
    }));
}
