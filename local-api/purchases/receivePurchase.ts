/*
 * Turns the totals a user reports for a purchase into stock, cost records and payables.
 * `arrivedOf` reduces the request to the new pieces of lines that `goodsOf` can match to a
 * product, and everything after it works on that list: arrivals are recorded, stock is moved, and
 * the purchase is saved with its new quantities and status. `issuesOf` uses the same `goodsOf`, so
 * the messages shown to the user agree with what a receipt would skip.
 */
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
import { changeArrivals } from '../products/arrivals.ts';
import { newArrival } from '../products/costs.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { countsArrivals, moveStocks, type StockKeeper } from '../products/stock.ts';
import { refuse } from '../server/refusal.ts';
import { syncPayables } from './payables.ts';
import {
  hasAllArrived,
  isOpenPurchase,
  landedUnitCostsOf,
  piecesToCome,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
  titleOf,
} from './purchases.ts';

type Asked = OutputOf<typeof purchaseReceiveSchema>;

/**
 * Product and variant of a line, or why it can't be received. `needsLink`: the product or variant is missing. Otherwise
 * the unit differs from the product's.
 */
type GoodsOfLine =
  | { isBlocked: false; product: StoredProduct; variant: ProductVariant | null }
  | { isBlocked: true; needsLink: boolean; product: StoredProduct | undefined };

export function goodsOf(db: Db, { productId, variantId, unit }: StoredPurchaseItem): GoodsOfLine {
  const product = products.get(db, productId);
  const variant = product?.variants.find(({ id }) => id === variantId) ?? null;
  // A product with variants needs one on the line. A line that names a variant the product no
  // longer has is blocked too, even if no variants are left.
  const needsVariant = product !== undefined && product.variants.length > 0;
  const isGone = !product || product.deletedAt !== null;
  const needsLink = isGone || (variant === null && (needsVariant || variantId !== null));
  if (needsLink || unit.toLowerCase() !== product.unit.toLowerCase()) {
    return { isBlocked: true, needsLink, product };
  }
  return { isBlocked: false, product, variant };
}

/**
 * New pieces of one line. `quantity` is above 0 and is the difference from earlier receipts, not
 * the total.
 */
interface Arrived {
  itemId: string;
  product: StoredProduct;
  variant: ProductVariant | null;
  quantity: number;
  unitCostCents: number;
}

interface Receipt extends Omit<PurchaseReceiveResult, 'purchase'> {
  purchase: StoredPurchase;
}

/**
 * Books the goods that have arrived since the last receipt. The request has the total received of each line, so that a
 * repeated request, or one from an outdated screen, books nothing twice.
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
  // A repeat of the last receipt gets an empty result here instead of an error.
  if (purchase.status === 'received') return nothing;
  const arrived = arrivedOf(db, purchase, asked);
  // With `finish`, the receipt goes on even if nothing new came, which closes a purchase whose
  // remaining pieces won't arrive.
  if (arrived.length === 0 && !asked.finish) return nothing;

  // Adds what was booked, not what was asked for, so a blocked line keeps its old quantity and can
  // be received later.
  const items = purchase.items.map((item) => {
    const { quantity = 0 } = arrived.find(({ itemId }) => itemId === item.id) ?? {};
    return { ...item, receivedQty: roundQty(item.receivedQty + quantity) };
  });
  const receipt = { purchaseId: purchase.id, receivedAt: by.at };
  const came = groupedBy(arrived, ({ product }) => product.id);
  changeArrivals(db, came.keys(), (all, { id }) => [
    ...all,
    ...(came.get(id) ?? []).map(({ product, variant, ...pieces }) =>
      newArrival(product, variant, { ...pieces, ...receipt }),
    ),
  ]);
  putOnShelves(keeper, purchase, arrived, by);

  // Needs the updated `items`: with those of `purchase`, the last delivery would leave the
  // purchase open.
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
    received: arrived.map(({ itemId, quantity }) => ({ itemId, quantity })),
    // A draft has no entries in the books yet, so they are created with its first receipt.
    payablesCreated: purchase.status === 'draft' ? syncPayables(db, next, by.at) : 0,
  };
}

function arrivedOf(db: Db, purchase: StoredPurchase, { items }: Asked): Arrived[] {
  const wanted = new Map(items.map(({ itemId, receivedQty }) => [itemId, receivedQty]));
  const costs = landedUnitCostsOf(purchase);
  return purchase.items.flatMap((item, index) => {
    // Caps the total at the ordered quantity and takes a line missing from the request as 0. With
    // 10 ordered and 4 received, a request for 12 books 10 − 4 = 6.
    const whole = Math.min(wanted.get(item.id) ?? 0, item.quantity);
    const quantity = roundQty(whole - item.receivedQty);
    const goods = quantity > 0 && goodsOf(db, item);
    if (!goods || goods.isBlocked) return [];
    const { product, variant } = goods;
    const unitCostCents = costs[index] ?? 0;
    return [{ itemId: item.id, product, variant, quantity, unitCostCents }];
  });
}

function putOnShelves(
  keeper: StockKeeper,
  purchase: StoredPurchase,
  arrived: readonly Arrived[],
  { userId, at }: { userId: string | null; at: string },
) {
  // One entry per product, even if several lines have it. Each line holds the product as read
  // before stock control was turned on, so preparing it per line would call `takePromised` more
  // than once.
  const arrivedProducts = new Map(arrived.map(({ product }) => [product.id, product]));
  const counted = new Set<string>();
  for (const [id, product] of arrivedProducts) {
    if (prepareArrival(keeper.db, product, purchase, at)) counted.add(id);
  }
  moveStocks(keeper, (moveOne) => {
    for (const { itemId, product, variant, quantity, unitCostCents } of arrived) {
      // Goods without stock control have their arrival recorded, but no stock movement.
      if (!counted.has(product.id)) continue;
      moveOne({
        productId: product.id,
        variantId: variant?.id ?? null,
        type: 'purchase',
        quantity,
        reason: titleOf(purchase),
        unitCostCents,
        userId,
        purchaseId: purchase.id,
        purchaseItemId: itemId,
        createdAt: at,
      });
    }
  });
}

/**
 * Saves the supplier of a product that arrives. If this is its first delivery, turns on stock control and deducts the
 * pieces that are promised to customers. Returns whether the product has stock control.
 */
function prepareArrival(
  db: Db,
  product: StoredProduct,
  { supplierId }: StoredPurchase,
  at: string,
): boolean {
  const manageStock = countsArrivals(db, product);
  products.change(db, product.id, { supplierId: supplierId ?? undefined, manageStock });
  // `product` still has the setting from before the change above, so this holds only when stock
  // control has just been turned on.
  if (manageStock && !product.manageStock) takePromised(db, product, at);
  return manageStock;
}

/** Returns messages on what the user has to do before everything can be received. */
export function issuesOf(db: Db, purchase: StoredPurchase): string[] {
  const { items } = purchase;
  if (!isOpenPurchase(purchase)) return [];
  const blocked = items
    .filter((item) => piecesToCome(item) > 0)
    .map((item) => goodsOf(db, item))
    .filter((goods) => goods.isBlocked);
  const unlinked = blocked.filter(({ needsLink }) => needsLink).length;
  // A line that lacks its product and has another unit counts only as unlinked, so no line is
  // named in both messages.
  const mismatched = blocked.length - unlinked;
  return [
    ...(items.length === 0 ? ['Adicione os itens da compra.'] : []),
    ...(unlinked > 0 ? [`Vincule ${countLabel(unlinked, 'item', 'itens')} ao cadastro.`] : []),
    ...(mismatched > 0 ? [`Ajuste a unidade de ${countLabel(mismatched, 'item', 'itens')}.`] : []),
  ];
}
