import {
  countLabel,
  groupedBy,
  type OutputOf,
  type ProductVariant,
  type PurchaseReceiveResult,
  type purchaseReceiveSchema,
  roundQty,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { takePromised } from '../orders/promisedPieces.ts';
import { averageInCost, costKey } from '../products/costs.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { countsArrivals, moveStock, type StockKeeper } from '../products/stock.ts';
import { costCentsOf, stockedItem } from '../products/stockedItems.ts';
import { refuse } from '../server/refusal.ts';
import { followPlan } from './payables.ts';
import {
  hasAllArrived,
  isUnderWay,
  landedCostsOf,
  piecesToCome,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
  titleOf,
} from './purchases.ts';

type Asked = OutputOf<typeof purchaseReceiveSchema>;

/** The goods of a line, or why it can't be received. */
type GoodsOfLine =
  | { isBlocked: false; product: StoredProduct; variant: ProductVariant | null }
  | { isBlocked: true; needsLink: boolean; product: StoredProduct | undefined };

export function goodsOf(db: Db, { productId, variantId, unit }: StoredPurchaseItem): GoodsOfLine {
  const product = products.get(db, productId);
  const variant = product?.variants.find(({ id }) => id === variantId) ?? null;
  const needsVariant = product !== undefined && product.variants.length > 0;
  const isGone = !product || product.deletedAt !== null;
  const needsLink = isGone || (variant === null && (needsVariant || variantId !== null));
  if (needsLink || unit.toLowerCase() !== product.unit.toLowerCase()) {
    return { isBlocked: true, needsLink, product };
  }
  return { isBlocked: false, product, variant };
}

interface Arrived {
  item: StoredPurchaseItem;
  product: StoredProduct;
  variant: ProductVariant | null;
  quantity: number;
  unitCostCents: number;
}

interface Receipt extends Omit<PurchaseReceiveResult, 'purchase'> {
  purchase: StoredPurchase;
}

/**
 * Enters what has arrived since the last receipt. The screen sends how much there is of each line in all, so
 * that a second press, or a screen that has not heard of another receipt, enters nothing twice.
 */
export function receivePurchase(
  keeper: StockKeeper,
  purchase: StoredPurchase,
  asked: Asked,
  by: { userId: string | null; at: string },
): Receipt {
  const { db } = keeper;
  if (purchase.status === 'canceled') throw refuse.conflict('Esta compra foi cancelada.');
  if (purchase.items.length === 0) throw refuse.unprocessable('Esta compra não tem itens.');
  const nothing = { purchase, received: [], payablesCreated: 0 };
  if (purchase.status === 'received') return nothing;
  const arrived = arrivedOf(db, purchase, asked);
  if (arrived.length === 0 && !asked.finish) return nothing;

  const items = withReceived(purchase, arrived);
  averageCosts(db, arrived);
  for (const each of arrived) putOnShelf(keeper, purchase, each, by);

  const isOver = asked.finish || hasAllArrived(items);
  const next = purchases.put(db, {
    ...purchase,
    items,
    status: isOver ? 'received' : 'ordered',
    receivedAt: isOver ? by.at : null,
    receivedById: isOver ? by.userId : null,
  });
  return {
    purchase: next,
    received: arrived.map(({ item, quantity }) => ({ itemId: item.id, quantity })),
    // Received without an order: from now on it has to be paid.
    payablesCreated: purchase.status === 'draft' ? followPlan(db, next, by.at) : 0,
  };
}

function arrivedOf(db: Db, purchase: StoredPurchase, { items }: Asked): Arrived[] {
  const wanted = new Map(items.map(({ itemId, receivedQty }) => [itemId, receivedQty]));
  const landed = landedCostsOf(purchase);
  return purchase.items.flatMap((item, index) => {
    const whole = Math.min(wanted.get(item.id) ?? 0, item.quantity);
    const quantity = roundQty(whole - item.receivedQty);
    const goods = quantity > 0 && goodsOf(db, item);
    if (!goods || goods.isBlocked) return [];
    const { product, variant } = goods;
    const unitCostCents = landed[index]?.landedUnitCostCents ?? 0;
    return [{ item, product, variant, quantity, unitCostCents }];
  });
}

/** The lines as they are now. Those of the same goods remember what these cost before, also if they come later. */
function withReceived({ items }: StoredPurchase, arrived: readonly Arrived[]) {
  const keys = items.map(({ productId, variantId }) => {
    const product = arrived.find((each) => each.product.id === productId)?.product;
    return product && costKey(product, product.variants.find(({ id }) => id === variantId) ?? null);
  });
  return items.map((item, index): StoredPurchaseItem => {
    const key = keys[index];
    const goods = arrived.find((each) => costKey(each.product, each.variant) === key);
    if (!goods) return item;
    const quantity = arrived.find((each) => each.item === item)?.quantity ?? 0;
    // A line may have been added after others had come.
    const { costBeforeCents = costCentsOf(stockedItem(goods.product, goods.variant)) } =
      items.find((each, at) => keys[at] === key && each.costBeforeCents !== undefined) ?? item;
    return { ...item, receivedQty: roundQty(item.receivedQty + quantity), costBeforeCents };
  });
}

function averageCosts(db: Db, arrived: readonly Arrived[]) {
  const sharing = groupedBy(arrived, ({ product, variant }) => costKey(product, variant));
  for (const together of sharing.values()) {
    const [first] = together;
    // Read anew, as another variant may have a new cost by now.
    const product = products.get(db, first?.product.id);
    if (first && product) averageInCost(db, product, first.variant, together);
  }
}

function putOnShelf(
  keeper: StockKeeper,
  purchase: StoredPurchase,
  { item, product, variant, quantity, unitCostCents }: Arrived,
  { userId, at }: { userId: string | null; at: string },
) {
  // Read anew, as another variant may have begun to be counted by now.
  const present = products.get(keeper.db, product.id) ?? product;
  const isCounted = countsArrivals(keeper.db, present);
  products.change(keeper.db, product.id, {
    // A gift doesn't tell what the next one will cost.
    lastCostCents: unitCostCents || undefined,
    supplierId: purchase.supplierId ?? undefined,
    manageStock: isCounted,
  });
  if (!isCounted) return;
  if (!present.manageStock) takePromised(keeper.db, present, at);
  moveStock(keeper, {
    productId: product.id,
    variantId: variant?.id ?? null,
    type: 'purchase',
    quantity,
    reason: titleOf(purchase),
    unitCostCents,
    userId,
    purchaseId: purchase.id,
    purchaseItemId: item.id,
    createdAt: at,
  });
}

/** What has to be done before everything can arrive, to read. */
export function issuesOf(db: Db, purchase: StoredPurchase): string[] {
  const { items } = purchase;
  if (!isUnderWay(purchase)) return [];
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
