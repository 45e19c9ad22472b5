import {
  countLabel,
  type OutputOf,
  type ProductVariant,
  type PurchaseReceiveResult,
  type purchaseReceiveSchema,
  roundQty,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { averageInCost } from '../products/costs.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { moveStock } from '../products/stock.ts';
import { costCentsOf, stockedItem } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { followPlan } from './payables.ts';
import {
  landedCostsOf,
  piecesToCome,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
} from './purchases.ts';
import { demandNewInvoice } from './savePurchase.ts';

type Receipt = OutputOf<typeof purchaseReceiveSchema>;

/** The goods of a line, or why it can't be received. */
export type GoodsOfLine =
  | { isBlocked: false; product: StoredProduct; variant: ProductVariant | null }
  | { isBlocked: true; needsLink: boolean; product: StoredProduct | undefined };

export function goodsOf(db: Db, { productId, variantId, unit }: StoredPurchaseItem): GoodsOfLine {
  const product = products.get(db, productId);
  const variant = product?.variants.find(({ id }) => id === variantId) ?? null;
  const needsVariant = product !== undefined && product.variants.length > 0;
  const needsLink = !product || (variant === null && (needsVariant || variantId !== null));
  if (needsLink || unit.toLowerCase() !== product.unit.toLowerCase()) {
    return { isBlocked: true, needsLink, product };
  }
  return { isBlocked: false, product, variant };
}

/**
 * Enters what has arrived since the last receipt. The screen sends how much there is of each line in all, so
 * that a second press, or a screen that has not heard of another receipt, enters nothing twice.
 */
export function receivePurchase(
  call: Call,
  purchase: StoredPurchase,
  { items: asked, finish }: Receipt,
): { purchase: StoredPurchase } & Omit<PurchaseReceiveResult, 'purchase'> {
  const { status } = purchase;
  if (status === 'canceled') throw refuse.conflict('Esta compra foi cancelada.');
  if (status === 'received') return { purchase, received: [], payablesCreated: 0 };
  if (purchase.items.length === 0) throw refuse.unprocessable('Esta compra não tem itens.');

  const wanted = new Map(asked.map(({ itemId, receivedQty }) => [itemId, receivedQty]));
  const landed = landedCostsOf(purchase);
  const received: PurchaseReceiveResult['received'] = [];
  const items = purchase.items.map((item, index) => {
    const whole = Math.min(wanted.get(item.id) ?? 0, item.quantity);
    const quantity = roundQty(whole - item.receivedQty);
    if (quantity <= 0) return item;
    const entered = enter(call, purchase, item, quantity, landed[index]?.landedUnitCostCents ?? 0);
    if (entered !== item) received.push({ itemId: item.id, quantity });
    return entered;
  });

  const isComplete = items.every((item) => piecesToCome(item) <= 0);
  if (status === 'draft' && received.length === 0 && !isComplete && !finish) {
    return { purchase, received, payablesCreated: 0 };
  }
  const isOver = finish || isComplete;
  const next = purchases.put(call.db, {
    ...purchase,
    items,
    status: isOver ? 'received' : 'ordered',
    receivedAt: isOver ? new Date().toISOString() : null,
    receivedById: isOver ? call.member.userId : null,
  });
  call.deed = deedOf(received.length, isOver);
  if (status !== 'draft') return { purchase: next, received, payablesCreated: 0 };
  // Received without an order: from now on it has to be paid.
  demandNewInvoice(call, next);
  return { purchase: next, received, payablesCreated: followPlan(call, next) };
}

function deedOf(lines: number, isOver: boolean) {
  if (!isOver) return 'purchase.partially_received';
  return lines > 0 ? 'purchase.received' : 'purchase.receipt_finished';
}

function enter(
  call: Call,
  purchase: StoredPurchase,
  item: StoredPurchaseItem,
  quantity: number,
  unitCostCents: number,
): StoredPurchaseItem {
  const goods = goodsOf(call.db, item);
  if (goods.isBlocked) return item;
  const { product, variant } = goods;
  const costBeforeCents = item.costBeforeCents ?? costCentsOf(stockedItem(product, variant));
  averageInCost(call.db, product, variant, { quantity, unitCostCents });
  products.change(call.db, product.id, {
    lastCostCents: unitCostCents,
    supplierId: purchase.supplierId ?? product.supplierId,
  });
  if (product.manageStock) {
    const { number, supplierName } = purchase;
    moveStock(call, {
      productId: product.id,
      variantId: variant?.id ?? null,
      type: 'purchase',
      quantity,
      reason: supplierName ? `Compra #${number} - ${supplierName}` : `Compra #${number}`,
      unitCostCents,
      userId: call.member.userId,
      purchaseId: purchase.id,
    });
  }
  return { ...item, receivedQty: roundQty(item.receivedQty + quantity), costBeforeCents };
}

/** What has to be done before everything can arrive, to read. */
export function issuesOf(db: Db, { items, status }: StoredPurchase): string[] {
  if (status !== 'draft' && status !== 'ordered') return [];
  const blocked = items
    .filter((item) => piecesToCome(item) > 0)
    .map((item) => goodsOf(db, item))
    .filter((goods) => goods.isBlocked);
  const unlinked = blocked.filter(({ needsLink }) => needsLink).length;
  const mismatched = blocked.length - unlinked;
  return [
    ...(items.length === 0 ? ['Adicione os itens da compra.'] : []),
    ...(unlinked > 0 ? [`Vincule ${countLabel(unlinked, 'item', 'itens')} ao cadastro.`] : []),
    ...(mismatched > 0 ? [`Ajuste a unidade de ${countLabel(mismatched, 'item', 'itens')}.`] : []),
  ];
}
