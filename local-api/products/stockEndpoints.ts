/*
 * Answers three read requests about a store's stock: the searchable list of items, the feed of
 * movements and the totals. The list and the totals both start from `itemsOfStore`, which turns
 * the listed products into stocked items, so they describe the same set. The feed reads the
 * recorded movements instead and looks up each product's current name. Costs are given as null to
 * users without `products.view_cost`.
 */
import {
  chargedPriceCents,
  codeKey,
  computeStockValueCents,
  type PagedList,
  pageQuerySchema,
  type StockFeedMovement,
  type StockItem,
  type StockItemsQuery,
  type StockSummary,
  stockItemsQuerySchema,
  stockStatusOf,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { similarRows } from '../database/similarSearch.ts';
import { similarText } from '../database/similarText.ts';
import { thumbUrlOf } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { paged, searchFor } from '../server/lists.ts';
import { movementRecord } from './movementRecord.ts';
import { linkedProduct, products } from './products.ts';
import { movements } from './stock.ts';
import {
  costCentsOf,
  countedFirst,
  listPriceCentsOf,
  retailValueCentsOf,
  type StockedItem,
  stockedItemsOf,
  totalPieces,
} from './stockedItems.ts';

export const stockEndpoints = [
  endpoint('GET /stock/items', { query: stockItemsQuerySchema }, (call) => {
    const { q = '', filter, sort } = call.query;
    const hasWords = searchFor(q);
    const code = codeKey(q);
    const items = itemsOfStore(call.db, call.storeId);
    // The search runs over all items in memory, since the words may be spread over the product's
    // and the variant's fields. A barcode must match as a whole.
    const exact = items.filter(
      (item) => hasWords(...textsOf(item)) || barcodesOf(item).includes(code),
    );
    // Similar items are looked up when nothing matches exactly, and before the status filter is
    // applied. If a search finds two items in stock and the filter asks for `out`, the list stays
    // empty instead of offering similar ones.
    const { rows, isSimilar } =
      exact.length > 0 ? { rows: exact, isSimilar: false } : similarItems(call, items, q);
    const shown = rows
      .filter((item) => filter === 'all' || stockStatusOf(item) === filter)
      .sort(orders[sort]);
    const page: PagedList<StockItem> = paged(shown, call.query, (item) => recordOf(call, item));
    // The flag is set just when similar items are really shown, so an empty page doesn't claim to
    // have any.
    return isSimilar && shown.length > 0 ? { ...page, isSimilar } : page;
  }),

  endpoint('GET /stock/movements', { query: pageQuerySchema }, (call) =>
    movements.page(
      call.db,
      { companyId: call.storeId },
      { ...call.query, order: '-createdAt' },
      (movement): StockFeedMovement => ({
        ...movementRecord(call, movement),
        productId: linkedProduct(call.db, movement.productId),
        variantId: movement.variantId,
        productName: products.get(call.db, movement.productId)?.name ?? '',
      }),
    ),
  ),

  endpoint('GET /stock/summary', {}, (call): StockSummary => {
    const items = itemsOfStore(call.db, call.storeId);
    const countOf = (status: StockItem['status']) =>
      items.filter((item) => stockStatusOf(item) === status).length;
    // A negative stock is an error in the books. It is left out, or it would reduce the totals.
    const held = items.filter(({ manageStock, stock }) => manageStock && stock > 0);
    // With 3 pieces at 10_00 and another item at -4 pieces, the value is 30_00 and not -10_00. An
    // item without a known cost adds 0 to the total cost.
    const total = (amountOf: (item: StockedItem) => number) => sumOf(held, amountOf);
    return {
      totalValueCents: total(retailValueCentsOf),
      totalCostCents: call.can('products.view_cost')
        ? total((item) => computeStockValueCents(item, costCentsOf(item) ?? 0))
        : null,
      itemsInStock: totalPieces(held),
      unmanagedCount: countOf('unmanaged'),
      lowStockCount: countOf('low'),
      outOfStockCount: countOf('out'),
    };
  }),
];

/**
 * The order by name matters beyond this function: the sort order `name` relies on it, and the
 * items of one product stay together.
 */
function itemsOfStore(db: Db, storeId: string): StockedItem[] {
  return products
    .find(db, { companyId: storeId, isListed: true }, { order: 'name' })
    .flatMap(stockedItemsOf);
}

function textsOf({ product, variant }: StockedItem) {
  return [product.name, product.code, variant?.name ?? null, variant?.sku ?? null];
}

/** Returns the items that have similar words. */
function similarItems({ db, storeId }: Call, items: readonly StockedItem[], typed: string) {
  // The same restriction is passed to the similarity search and to the lookup after it, so that
  // neither leaves the store.
  const among = [{ companyId: storeId, isListed: true }];
  const similar = products.similar(db, { typed, among });
  if (!similar) return { rows: [], isSimilar: false };
  // The database narrows the search down to products. Their items are then judged one by one with
  // their own texts, because a product may be found while some of its variants don't fit what was
  // typed.
  const ids = new Set(products.find(db, [...among, similar.found]).map(({ id }) => id));
  return similarRows(
    items.filter(({ product }) => ids.has(product.id)),
    similar.search,
    (item) => similarText(...textsOf(item)),
  );
}

/**
 * The typed text goes through `codeKey` as well, so both sides are compared in the same form.
 */
function barcodesOf({ product, variant }: StockedItem) {
  return [product.barcode, variant?.barcode].map(codeKey);
}

type Order = (a: StockedItem, b: StockedItem) => number;

/**
 * Where two items compare as equal, sorting keeps their order, so `name` leaves the rows as they
 * came. The others ask `countedFirst` before the amounts, which keeps items without a balance at
 * the end in either direction.
 */
const orders: Readonly<Record<NonNullable<StockItemsQuery['sort']>, Order>> = {
  name: () => 0,
  stock_asc: (a, b) => countedFirst(a, b) || a.stock - b.stock,
  stock_desc: (a, b) => countedFirst(a, b) || b.stock - a.stock,
  value_desc: (a, b) => countedFirst(a, b) || retailValueCentsOf(b) - retailValueCentsOf(a),
};

/**
 * `priceCents` is the list price and `chargedPriceCents` what a customer pays: 100_00 and 80_00
 * during a promotion.
 */
function recordOf(call: Call, item: StockedItem): StockItem {
  const { product, variant, manageStock, stock, minStock } = item;
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    thumbUrl: thumbUrlOf(call.db, product.mediaIds),
    status: stockStatusOf(item),
    manageStock,
    stock,
    minStock,
    unit: product.unit,
    priceCents: listPriceCentsOf(item),
    chargedPriceCents: chargedPriceCents(product, variant),
    costCents: call.can('products.view_cost') ? costCentsOf(item) : null,
  };
}
