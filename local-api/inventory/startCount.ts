import { randomUUID } from 'node:crypto';
import type { CountOverlap, inventoryCountSchema, OutputOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { countableItems, type StockedItem } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { countLines, describeGoods, inventoryCounts, type StoredCount } from './counts.ts';
import { shelfQtyReader } from './shelfQtyReader.ts';

type Sent = OutputOf<typeof inventoryCountSchema>;

/** Opens a stock count with a line for each product or variant in its scope that has stock control. */
export function startCount(call: Call<Sent>): StoredCount {
  const { name, notes, scope } = call.body;
  const items = itemsInScope(call);
  if (items.length === 0) {
    throw refuse.unprocessable(
      'Nenhum produto ativo com controle de estoque entra nesta contagem.',
    );
  }
  demandNoOverlap(call, items);
  return createCount(call.db, items, {
    companyId: call.storeId,
    name,
    notes: notes ?? null,
    scope: {
      type: scope,
      categoryIds: scope === 'categories' ? call.body.categoryIds : [],
      productIds: scope === 'products' ? call.body.productIds : [],
    },
    startedById: call.member.userId,
    createdAt: new Date().toISOString(),
  });
}

type NewCount = Pick<
  StoredCount,
  'companyId' | 'name' | 'notes' | 'scope' | 'startedById' | 'createdAt'
>;

export function createCount(db: Db, items: readonly StockedItem[], given: NewCount): StoredCount {
  const { companyId } = given;
  const last = inventoryCounts.first(db, { companyId }, { order: '-number' });
  const count = inventoryCounts.put(db, {
    ...given,
    id: randomUUID(),
    number: (last?.number ?? 0) + 1,
    status: 'open',
    appliedAt: null,
    appliedById: null,
    counterIds: [],
  });
  const shelfQtyOf = shelfQtyReader(db, companyId);
  for (const item of items) {
    countLines.put(db, {
      ...describeGoods(item),
      id: randomUUID(),
      companyId,
      countId: count.id,
      systemQty: shelfQtyOf(item),
      countedQty: null,
      comparedAt: null,
    });
  }
  return count;
}

function itemsInScope(call: Call<Sent>): StockedItem[] {
  const { scope, categoryIds, productIds } = call.body;
  if (scope === 'categories') {
    if (!categoryIds.every((id) => call.find(categories, id))) {
      throw refuse.missing({ categoryIds: 'Uma das categorias não existe mais. Escolha de novo.' });
    }
    return countableItems(call.db, call.storeId, categoryIds);
  }
  const all = countableItems(call.db, call.storeId);
  if (scope === 'all') return all;
  if (!productIds.every((id) => call.find(products, id))) {
    throw refuse.missing({ productIds: 'Um dos produtos não existe mais. Escolha de novo.' });
  }
  const chosen = new Set(productIds);
  return all.filter(({ product }) => chosen.has(product.id));
}

/** Refuses products that another open count includes, since both counts would correct the same stock. */
function demandNoOverlap({ db, storeId }: Call, items: readonly StockedItem[]) {
  const productIds = new Set(items.map(({ product }) => product.id));
  const open = inventoryCounts.find(db, { companyId: storeId, status: 'open' });
  const other = open.find(({ id }) =>
    countLines
      .groups(db, { countId: id }, { by: ['productId'] })
      .some(({ productId }) => productIds.has(productId)),
  );
  if (!other) return;

  const details: CountOverlap = {
    reason: 'COUNT_OVERLAP',
    countId: other.id,
    countNumber: other.number,
  };
  throw refuse.conflict(
    `A contagem #${other.number} (${other.name}) já inclui alguns destes produtos. Aplique ou cancele essa contagem antes de abrir outra.`,
    { ...details },
  );
}
