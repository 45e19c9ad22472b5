import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import {
  type DuplicateInvoice,
  localDayKey,
  type OutputOf,
  type purchaseChangeSchema,
  supplierReturnReason,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { changeArrivals } from '../products/arrivals.ts';
import { products } from '../products/products.ts';
import { nameOf, stockedItem } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import type { StoredStore } from '../stores/stores.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { currentPlan, syncPayables } from './payables.ts';
import {
  hasAllArrived,
  invoiceNumberKey,
  landedUnitCostsOf,
  piecesToCome,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
} from './purchases.ts';

type SentPurchase = OutputOf<typeof purchaseChangeSchema>;

export const newPurchase = (call: Call): StoredPurchase =>
  emptyPurchase(call.db, currentStore(call), new Date().toISOString());

/** Returns an empty purchase with the store's next number, without saving it. */
export function emptyPurchase(db: Db, store: StoredStore, createdAt: string): StoredPurchase {
  const last = purchases.first(db, { companyId: store.id }, { order: '-number' });
  return {
    id: randomUUID(),
    companyId: store.id,
    number: (last?.number ?? 0) + 1,
    status: 'draft',
    supplierId: null,
    supplierName: null,
    invoiceNumber: null,
    invoiceKey: null,
    issueDate: null,
    expectedDate: null,
    freightCents: 0,
    otherCostsCents: 0,
    discountCents: 0,
    paymentMethod: null,
    installments: [],
    notes: null,
    items: [],
    createdAt,
    createdOn: localDayKey(createdAt, store.timezone),
    receivedAt: null,
    receivedById: null,
    canceledAt: null,
  };
}

/**
 * Saves the sent fields of a new or existing purchase. If it is no longer a draft, also corrects product costs and
 * updates the entries in the books.
 */
export function savePurchase(
  call: Call,
  purchase: StoredPurchase,
  { items, ...sent }: SentPurchase,
): StoredPurchase {
  const before = { ...purchase, installments: currentPlan(call.db, purchase) };
  const next = {
    ...changed(before, sent),
    items: items ? itemsOf(call, purchase, items) : purchase.items,
  };
  const supplier = call.find(suppliers, next.supplierId);
  if (next.supplierId && !supplier) {
    throw refuse.missing({ supplierId: 'Este fornecedor não existe mais.' });
  }
  demandUniqueInvoice(call, next);
  if (purchase.status === 'received' && asksForMore(purchase.items, next.items)) {
    throw refuse.unprocessable(
      'O recebimento já foi encerrado. Lance o que chegar depois em outra compra.',
    );
  }
  const saved = purchases.put(call.db, { ...next, supplierName: supplier?.name ?? null });
  if (saved.status === 'draft') return saved;
  correctCosts(call.db, purchase, saved);
  const at = new Date().toISOString();
  syncPayables(call.db, saved, at, before);
  if (saved.status === 'received' || !hasAllArrived(saved.items)) return saved;
  // The user has removed all pieces that hadn't arrived, so the purchase is complete.
  const end = { status: 'received', receivedAt: at, receivedById: call.member.userId } as const;
  return purchases.change(call.db, saved.id, end);
}

/** Corrects the cost of pieces that have already arrived, if the change affects it. */
function correctCosts(db: Db, before: StoredPurchase, after: StoredPurchase) {
  const arriving = landedUnitCostsOf(after);
  if (isDeepStrictEqual(arriving, landedUnitCostsOf(before))) return;
  const costs = new Map(after.items.map(({ id }, index) => [id, arriving[index]]));
  const came = after.items.filter(({ receivedQty }) => receivedQty > 0);
  changeArrivals(db, new Set(came.map((item) => item.productId ?? '')), (all) =>
    all.map((each) => ({
      ...each,
      unitCostCents: costs.get(each.itemId ?? '') ?? each.unitCostCents,
    })),
  );
}

/**
 * Tells whether any line expects more pieces than before. Lines are compared one by one, because goods added in place
 * of missing ones would be owed, but could no longer be received.
 */
function asksForMore(before: readonly StoredPurchaseItem[], next: readonly StoredPurchaseItem[]) {
  const missing = new Map(before.map((item) => [item.id, piecesToCome(item)]));
  return next.some((item) => piecesToCome(item) > (missing.get(item.id) ?? 0));
}

/**
 * Returns the items of a purchase after a change. Items that have arrived, even in part, must keep their product and at
 * least the quantity received.
 */
function itemsOf(
  call: Call,
  { items }: StoredPurchase,
  sent: NonNullable<SentPurchase['items']>,
): StoredPurchaseItem[] {
  const kept = new Map(items.map((item) => [item.id, item]));
  const next = sent.map(({ id, ...item }): StoredPurchaseItem => {
    const saved = id === undefined ? undefined : kept.get(id);
    if (id !== undefined && !saved) {
      throw refuse.conflict('Esta compra mudou em outro aparelho. Abra-a de novo.');
    }
    kept.delete(id ?? '');
    const goodsName = nameOfGoods(call, item, saved);
    if (!saved) return { ...item, goodsName, id: randomUUID(), receivedQty: 0 };
    demandWhatArrived(saved, item);
    return { ...saved, ...item, goodsName };
  });
  for (const item of kept.values()) demandWhatArrived(item, null);
  return next;
}

function demandWhatArrived(
  saved: StoredPurchaseItem,
  next: Pick<StoredPurchaseItem, 'productId' | 'variantId' | 'quantity'> | null,
) {
  if (saved.receivedQty === 0) return;
  const isSame =
    next !== null &&
    next.productId === saved.productId &&
    next.variantId === saved.variantId &&
    next.quantity >= saved.receivedQty;
  if (isSame) return;
  throw refuse.unprocessable(
    `“${saved.description}” já foi recebido: mantenha o produto e ao menos a quantidade recebida. Devolveu ao fornecedor? Registre a saída no estoque com o motivo “${supplierReturnReason}”, que não conta como perda, e lance o crédito como receita fora do resultado.`,
  );
}

function nameOfGoods(
  call: Call,
  { productId, variantId }: Pick<StoredPurchaseItem, 'productId' | 'variantId'>,
  saved: StoredPurchaseItem | undefined,
): string | null {
  if (!productId) return null;
  const product = call.find(products, productId);
  const variant = product?.variants.find(({ id }) => id === variantId) ?? null;
  if (product && (variant || !variantId)) return nameOf(stockedItem(product, variant));
  // The linked product or variant was deleted meanwhile. The item keeps its link, so that the rest of the purchase can
  // still be changed.
  if (saved?.productId === productId && saved.variantId === variantId) return saved.goodsName;
  throw refuse.missing({ items: 'Um dos produtos não existe mais. Vincule o item de novo.' });
}

/**
 * Refuses an invoice that another purchase already has, because it would be paid twice. Canceled purchases don't count.
 */
export function demandUniqueInvoice(call: Call, purchase: StoredPurchase) {
  const { companyId, invoiceKey, invoiceNumber, supplierId } = purchase;
  const sameKey = invoiceKey ? purchases.find(call.db, { companyId, invoiceKey }) : [];
  const sameNumber =
    invoiceNumber && supplierId
      ? purchases.find(call.db, {
          companyId,
          supplierId,
          invoiceNumber: invoiceNumberKey(invoiceNumber),
        })
      : [];
  const same = [
    ...sameKey,
    // A supplier may use a number again in another series. If both invoices have a key, the key decides.
    ...sameNumber.filter((other) => !invoiceKey || !other.invoiceKey),
  ].find(({ id, status }) => id !== purchase.id && status !== 'canceled');
  if (!same) return;
  const details: DuplicateInvoice = {
    reason: 'DUPLICATE_INVOICE',
    purchaseId: same.id,
    purchaseNumber: same.number,
  };
  throw refuse.conflict(`Esta nota já está na compra #${same.number}.`, { ...details });
}
