import type { Db } from '../database/database.ts';
import { type Costs, costAt, costIn } from '../products/costs.ts';
import type { StoredProduct } from '../products/products.ts';
import { movements } from '../products/stock.ts';
import { keepCosts } from './keepOrder.ts';
import { orders } from './orders.ts';
import type { StoredOrderItem } from './StoredOrder.ts';

/** Goods whose costs turned out to be others, from a moment on. */
export interface Recosted {
  product: StoredProduct;
  since: string;
  before: readonly Costs[];
  after: readonly Costs[];
}

type Piece = Pick<StoredOrderItem, 'productId' | 'variantId' | 'unitCostCents'>;

/**
 * What was sold and lost costs what its goods did after all. What had no cost takes the first one that is known, and
 * what was sold before it was there the one at which it came.
 */
export function recostPieces(db: Db, recosted: readonly Recosted[]) {
  const [first] = recosted;
  if (!first) return;
  const goods = new Map(recosted.map((each) => [each.product.id, each]));
  const costOf = ({ productId, variantId, unitCostCents }: Piece, at: string) => {
    const { before, after } = goods.get(productId ?? '') ?? { before: [], after: [] };
    const cents = costAt(after, variantId, at);
    const isRight = unitCostCents !== null && cents === costAt(before, variantId, at);
    return isRight || cents === null ? unitCostCents : cents;
  };
  const recostedItem = (item: StoredOrderItem, costedAt: string): StoredOrderItem => {
    const came = item.isAwaited && item.unitCostCents !== null && arrivalOf(item, costedAt);
    if (came) {
      const unitCostCents = costIn(came, item.variantId);
      return { ...item, unitCostCents, costedAt: came.since, isAwaited: false };
    }
    const unitCostCents = costOf(item, costedAt);
    if (unitCostCents === item.unitCostCents) return item;
    return { ...item, unitCostCents, ...(item.unitCostCents === null && { isAwaited: false }) };
  };
  const arrivalOf = ({ productId, variantId }: Piece, after: string) =>
    goods
      .get(productId ?? '')
      ?.after.find(({ since, cameId }) => since > after && cameId === variantId);

  const [since] = recosted.map((each) => each.since).sort();
  const lacking = recosted.map(({ product }) => ({ costlessIds: { lists: product.id } }));
  const { companyId } = first.product;
  const concerned = { companyId, anyOf: [{ costedAt: { from: since } }, ...lacking] };
  for (const order of orders.each(db, concerned)) {
    const items = order.items.map((item) => recostedItem(item, item.costedAt ?? order.createdAt));
    if (items.some((item, place) => item !== order.items[place])) {
      keepCosts(db, { ...order, items });
    }
  }
  for (const lost of movements.find(db, { productId: [...goods.keys()], isLoss: true })) {
    const unitCostCents = costOf(lost, lost.createdAt);
    if (unitCostCents !== lost.unitCostCents) movements.put(db, { ...lost, unitCostCents });
  }
}
