import { groupedBy, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { addTimeForRecord } from '../database/timeLimit.ts';
import { type Arrival, type Costs, costAt } from '../products/costs.ts';
import type { StoredProduct } from '../products/products.ts';
import { isDelivery, movements } from '../products/stock.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { recostOrder } from './keepOrder.ts';
import { orders } from './orders.ts';
import type { StoredOrderItem } from './StoredOrder.ts';

/** Product whose costs have changed. `since`: time from which they differ. */
export interface Recosted {
  product: StoredProduct;
  since: string;
  before: readonly Costs[];
  after: readonly Costs[];
  /** Pieces that are being received now. The stock doesn't include them yet. */
  came: readonly Arrival[];
}

type Piece = Pick<StoredOrderItem, 'productId' | 'variantId' | 'unitCostCents'>;

/**
 * Corrects the costs of sold items and lost pieces after the costs of their products have changed. Items without a cost
 * get the first cost that becomes known.
 */
export function recostPieces(db: Db, recosted: readonly Recosted[]) {
  const [first] = recosted;
  if (!first) return;
  const goods = new Map(recosted.map((each) => [each.product.id, each]));
  const recostedPiece = <Sold extends Piece>(piece: Sold, costedAt: string, isLate = false) => {
    const { productId, variantId, unitCostCents: knownCents } = piece;
    const { before = [], after = [] } = goods.get(productId ?? '') ?? {};
    const cost = costAt(after, variantId, costedAt);
    const old = costAt(before, variantId, costedAt);
    if (!cost) return old ? { ...piece, unitCostCents: null } : piece;
    const { unitCostCents, since } = cost;
    const isSame = old?.unitCostCents === unitCostCents;
    if (knownCents !== null && isSame && !isLate) return piece;
    // `costedAt` must not be before `since`, because a later correction of this cost only searches for items from
    // `since` on.
    return { ...piece, unitCostCents, costedAt: latest(costedAt, since) };
  };

  const late = new Map(recosted.flatMap((each) => soldBeforeItCame(db, each)));
  const [since] = recosted.map((each) => each.since).sort();
  const lacking = recosted.map(({ product }) => ({ costlessIds: { lists: product.id } }));
  const { companyId } = first.product;
  const orderIds = [...late.values()].map(({ orderId }) => orderId);
  const concerned = {
    companyId,
    anyOf: [{ costedAt: { from: since } }, { id: orderIds }, ...lacking],
  };
  for (const order of orders.each(db, concerned)) {
    addTimeForRecord(order.id);
    recostOrder(db, order, (item) => {
      const { receivedAt } = late.get(pieceKey(order.id, item)) ?? {};
      if (receivedAt) return recostedPiece(item, receivedAt, true);
      const { before = [] } = goods.get(item.productId ?? '') ?? {};
      // An item that was sold before any cost was known has the first cost that became known later. If a user now
      // enters a cost for an earlier time, the item gets this earlier cost.
      const firstCost = costAt(before, item.variantId, order.createdAt);
      const isFirst = firstCost?.since === item.costedAt;
      return recostedPiece(item, isFirst ? order.createdAt : (item.costedAt ?? order.createdAt));
    });
  }
  for (const lost of movements.find(db, { productId: [...goods.keys()], isLoss: true })) {
    addTimeForRecord(lost.id);
    const { unitCostCents } = recostedPiece(lost, lost.createdAt);
    if (unitCostCents !== lost.unitCostCents) movements.put(db, { ...lost, unitCostCents });
  }
}

type Goods = Pick<StoredOrderItem, 'productId' | 'variantId'>;
const pieceKey = (orderId: string | null, { productId, variantId }: Goods) =>
  `${orderId}/${shelfKey(productId ?? '', variantId)}`;

/**
 * Returns the sales for which most pieces weren't in stock yet, each with the time at which these pieces arrived. Such
 * a sale takes the cost of that delivery. Returns nothing if the stock is still negative after the delivery, because
 * the store then probably had pieces that nobody had entered.
 */
function soldBeforeItCame(db: Db, { product, came }: Recosted) {
  const goods = groupedBy(came, ({ variantId }) => variantId);
  return [...goods].flatMap(([variantId, pieces]) => {
    const { held = 0, receivedAt = '' } = pieces[0] ?? {};
    if (held >= 0 || held + sumOf(pieces, ({ quantity }) => quantity) < 0) return [];
    const moves = movements.find(db, { productId: product.id, variantId });
    const short = moves.slice(moves.findLastIndex(({ balanceAfter }) => balanceAfter >= 0) + 1);
    const deliveries: { receivedAt: string; all: number }[] = [];
    const sales: { orderId: string | null; place: number }[] = [];
    for (const move of short) {
      const { type, quantity, balanceAfter, createdAt, orderId } = move;
      const { all = 0 } = deliveries.at(-1) ?? {};
      if (isDelivery(move)) deliveries.push({ receivedAt: createdAt, all: all + quantity });
      // Position of the middle of this sale among all pieces that were sold without stock. The delivery that covers
      // this position decides the cost of the sale.
      const place = all - balanceAfter + quantity / 2;
      if (type === 'sale' && balanceAfter <= quantity / 2) sales.push({ orderId, place });
    }
    return sales.map(({ orderId, place }) => {
      const delivery = deliveries.find(({ all }) => place <= all) ?? { receivedAt };
      const sold = { orderId: orderId ?? '', receivedAt: delivery.receivedAt };
      return [pieceKey(orderId, { productId: product.id, variantId }), sold] as const;
    });
  });
}

const latest = (one: string, other: string) => (one > other ? one : other);
