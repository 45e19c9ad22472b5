import { randomUUID } from 'node:crypto';
import {
  type DuplicateInvoice,
  localDayKey,
  type OutputOf,
  type purchaseChangeSchema,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import { products } from '../products/products.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { followPlan } from './payables.ts';
import { purchases, type StoredPurchase, type StoredPurchaseItem, totalsOf } from './purchases.ts';

export type SentPurchase = OutputOf<typeof purchaseChangeSchema>;

/** A purchase without anything in it, with the next number of the store. It is kept when it is saved. */
export function newPurchase(call: Call): StoredPurchase {
  const store = openStore(call);
  const last = purchases.first(call.db, { companyId: store.id }, { order: '-number' });
  const createdAt = new Date().toISOString();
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

/** Writes what was sent over a new or a saved purchase, and nothing else. */
export function savePurchase(
  call: Call,
  purchase: StoredPurchase,
  { items, ...sent }: SentPurchase,
): StoredPurchase {
  const next = {
    ...changed(purchase, sent),
    items: items ? itemsOf(call, purchase, items) : purchase.items,
  };
  const supplier = call.find(suppliers, next.supplierId);
  if (next.supplierId && !supplier) {
    throw refuse.missing({ supplierId: 'Este fornecedor não existe mais.' });
  }
  demandNewInvoice(call, next);
  const saved = purchases.put(call.db, { ...next, supplierName: supplier?.name ?? null });
  if (saved.status !== 'ordered') return saved;
  if (totalsOf(saved).totalCents < 0) {
    throw refuse.unprocessable('O desconto passa do valor da compra.');
  }
  // What the shop owes follows what it buys.
  followPlan(call, saved);
  return saved;
}

/** Lines that have arrived, even in part, keep their product and as many pieces as there came. */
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
    demandGoods(call, item);
    if (!saved) return { ...item, id: randomUUID(), receivedQty: 0 };
    demandWhatArrived(saved, item);
    return { ...saved, ...item };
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
    `“${saved.description}” já foi recebido: mantenha o produto e ao menos a quantidade recebida.`,
  );
}

function demandGoods(
  call: Call,
  { productId, variantId }: Pick<StoredPurchaseItem, 'productId' | 'variantId'>,
) {
  if (!productId) return;
  const product = call.find(products, productId);
  const isThere = product && (!variantId || product.variants.some(({ id }) => id === variantId));
  if (!isThere) {
    throw refuse.missing({ items: 'Um dos produtos não existe mais. Vincule o item de novo.' });
  }
}

/** The same invoice twice would be paid twice. Canceled purchases don't count. */
export function demandNewInvoice(call: Call, purchase: StoredPurchase) {
  const { companyId, invoiceKey, invoiceNumber, supplierId } = purchase;
  const inForce = { companyId, status: { not: 'canceled' } } as const;
  const same = [
    ...(invoiceKey ? purchases.find(call.db, { companyId, invoiceKey }) : []),
    ...(invoiceNumber && supplierId
      ? purchases.find(call.db, { ...inForce, supplierId, invoiceNumber })
      : []),
  ].find(({ id, status }) => id !== purchase.id && status !== 'canceled');
  if (!same) return;
  const details: DuplicateInvoice = {
    reason: 'DUPLICATE_INVOICE',
    purchaseId: same.id,
    purchaseNumber: same.number,
  };
  throw refuse.conflict(`Esta nota já está na compra #${same.number}.`, { ...details });
}
