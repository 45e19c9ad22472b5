import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { type Arrival, arrivals, averageOf, typedCost } from '../products/costs.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';
import { purchases, type StoredPurchaseItem } from './purchases.ts';

type OldItem = StoredPurchaseItem & { costBeforeCents?: number | null };

/** Older databases have only movements, and purchases whose lines say what their goods cost before. */
export function keepOldArrivals(db: Db) {
  if (arrivals.first(db, { id: { not: '' } })) return;
  const costsBefore = new Map<string | null | undefined, number | null>();
  for (const purchase of purchases.all(db)) {
    const items = purchase.items.map(({ costBeforeCents, ...item }: OldItem) => {
      if (costBeforeCents !== undefined) costsBefore.set(item.id, costBeforeCents);
      return item;
    });
    purchases.put(db, { ...purchase, items });
  }
  const ofPurchases = movements.find(db, { purchaseId: { not: null } });
  for (const id of new Set(ofPurchases.map(({ productId }) => productId))) {
    const product = products.get(db, id);
    if (!product) continue;
    const { companyId, variants } = product;
    const all: Arrival[] = [];
    const heldOf = new Map<string | null, number>();
    for (const move of movements.find(db, { productId: id })) {
      const { purchaseId, purchaseItemId: itemId, quantity, unitCostCents, createdAt } = move;
      const owner = variants.find((each) => each.id === move.variantId && each.costCents !== null);
      const variantId = owner?.id ?? null;
      const held = heldOf.get(variantId) ?? 0;
      heldOf.set(variantId, roundQty(held + quantity));
      if (unitCostCents === null) continue;
      const known = all.filter((each) => each.variantId === variantId);
      const costCents = costsBefore.get(itemId);
      const isBegun = known.some((each) => each.purchaseId === purchaseId);
      if (costCents !== undefined && !isBegun && costCents !== averageOf(known, variantId)) {
        all.push(typedCost(variantId, costCents));
      }
      const receivedAt = purchaseId ? createdAt : undefined;
      all.push({ variantId, held, quantity, unitCostCents, purchaseId, itemId, receivedAt });
    }
    arrivals.put(db, { id, companyId, all });
  }
}
