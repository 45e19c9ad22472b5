import { type CountedMoney, inPieces, roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products } from '../products/products.ts';
import type { Span } from '../server/spanOf.ts';
import type { StoredStore } from '../stores/stores.ts';
import { cacheBySales } from './cacheBySales.ts';
import { lacksCost, salesConditionFor } from './soldOrders.ts';

/**
 * Returns quantity and revenue of sold products that still need a cost. Items typed in at the counter and deleted
 * products are left out, because nobody can enter a cost for them.
 */
export function missingCosts(
  db: Db,
  { id: companyId, timezone }: StoredStore,
  period: Span,
): CountedMoney {
  const sold = salesConditionFor({ companyId, timezone }, period);
  const costless = costlessGoods(db, { ...sold, withoutCostQty: { not: 0 } });
  if (costless.size === 0) return { count: 0, amountCents: 0 };
  const missing = products
    .find(db, { companyId, isListed: true, lacksCost: true })
    .flatMap(({ id }) => costless.get(id) ?? []);
  return {
    count: roundQty(sumOf(missing, ({ count }) => count)),
    amountCents: sumOf(missing, ({ amountCents }) => amountCents),
  };
}

const costlessGoods = cacheBySales((sales) => {
  const goods = new Map<string | null, CountedMoney>();
  for (const { lines } of sales) {
    for (const { productId, quantity, unit, revenueCents } of lines.filter(lacksCost)) {
      const { count, amountCents } = goods.get(productId) ?? { count: 0, amountCents: 0 };
      const pieces = inPieces(quantity, unit);
      goods.set(productId, { count: count + pieces, amountCents: amountCents + revenueCents });
    }
  }
  return goods;
});
