import {
  type OutputOf,
  type PairProduct,
  type ProductPair,
  type ProductPairs,
  type productPairsQuerySchema,
  roundToDecimals,
  sortByConfidence,
} from '@torvi/contracts';
import { thumbUrlOf } from '../media/media.ts';
import { products } from '../products/products.ts';
import { cacheBySales } from '../reports/cacheBySales.ts';
import { soldOrders } from '../reports/soldOrders.ts';
import type { StoreCall } from '../server/call.ts';
import { analysisConditions } from './analysisConditions.ts';

/** Minimum number of orders with both products. A single one may be chance. */
const minPairOrders = 2;

/** Maximum number of products in an analysed order. 500 products would make 124,750 pairs that say little. */
const maxPairedProducts = 60;

/** Returns pairs of products that customers buy in the same order. */
export function productPairs(
  call: StoreCall,
  { days, sort, limit }: OutputOf<typeof productPairsQuerySchema>,
): ProductPairs {
  const { info, lately } = analysisConditions(call, days);
  const found = pairsIn(call.db, lately);
  const goods = new Map(
    [...new Set(found.flatMap(({ ids }) => ids))].map((id) => [id, pairProduct(call, id)]),
  );
  const pairs = found.flatMap(({ ids, ...figures }): ProductPair[] => {
    const [a, b] = [goods.get(ids[0]), goods.get(ids[1])];
    return a && b ? [{ a, b, ...figures }] : [];
  });
  return {
    days,
    totalOrders: soldOrders.count(call.db, lately),
    minPairOrders,
    pairsCount: pairs.length,
    items: (sort === 'fortes' ? sortByConfidence(pairs) : pairs).slice(0, limit),
    ...info,
  };
}

/** Returns the name and picture of a product. Undefined: it was deleted, so its pairs aren't shown. */
function pairProduct({ db }: StoreCall, id: string): PairProduct | undefined {
  const product = products.get(db, id);
  if (!product || product.deletedAt !== null) return undefined;
  const imageUrl = thumbUrlOf(db, product.mediaIds);
  return { productId: id, name: product.name, imageUrl };
}

type CountedPair = Omit<ProductPair, 'a' | 'b'> & { ids: readonly [string, string] };

const pairsIn = cacheBySales((sales): CountedPair[] => {
  const ordersWith = new Map<string, number>();
  const together = new Map<string, number>();
  let salesCount = 0;
  const count = (counts: Map<string, number>, key: string) =>
    counts.set(key, (counts.get(key) ?? 0) + 1);
  for (const { lines } of sales) {
    const ids = [...new Set(lines.flatMap(({ productId }) => productId ?? []))].sort();
    if (ids.length > maxPairedProducts) continue;
    salesCount += 1;
    for (const [place, id] of ids.entries()) {
      count(ordersWith, id);
      for (const other of ids.slice(place + 1)) count(together, `${id} ${other}`);
    }
  }
  return [...together]
    .filter(([, orders]) => orders >= minPairOrders)
    .map(([key, orders]) => {
      const [a = '', b = ''] = key.split(' ');
      const [withA, withB] = [ordersWith.get(a) ?? 0, ordersWith.get(b) ?? 0];
      return {
        ids: [a, b] as const,
        confidenceAB: roundToDecimals((orders * 100) / withA, 1),
        confidenceBA: roundToDecimals((orders * 100) / withB, 1),
        lift: roundToDecimals((orders * salesCount) / (withA * withB), 2),
        orders,
      };
    })
    .sort((a, b) => b.orders - a.orders || b.lift - a.lift);
});
