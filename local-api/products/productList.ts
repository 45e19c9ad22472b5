import {
  codeKey,
  type OutputOf,
  type PagedList,
  type ProductListItem,
  type productListQuerySchema,
} from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { categories } from './categories.ts';
import { products, type StoredProduct } from './products.ts';

type Query = OutputOf<typeof productListQuerySchema>;

export function productPage(call: Call<unknown, Query>): PagedList<ProductListItem> {
  const { db, storeId, query } = call;
  const { q = '', categoryId, featured: isFeatured, active: isActive } = query;
  const canViewCost = call.can('products.view_cost');
  const ofStore = { companyId: storeId, isListed: true };
  // Barcodes have to match completely: part of a barcode would find unrelated products.
  const exact = { anyOf: [{ text: { has: q } }, { codeKeys: { lists: codeKey(q) } }] };
  const search = { typed: q, exact, among: [ofStore] };
  return products.search(db, search, (found) => {
    const asked = [
      { ...ofStore, categoryId, isFeatured, isActive },
      found,
      stockConditions[query.stock],
      query.missing === 'cost' ? { lacksCost: true } : {},
      query.missing === 'photo' ? { lacksPhoto: true } : {},
    ];
    return products.page(db, asked, { ...query, order: orders[query.sort] }, (product) =>
      productListItem(db, product, { canViewCost }),
    );
  });
}

const stockConditions: Record<Query['stock'], ConditionOf<typeof products>> = {
  all: {},
  managed: { manageStock: true },
  unmanaged: { manageStock: false },
  low: { stockStatus: 'low' },
  out: { stockStatus: 'out' },
};

const orders = {
  name: 'name',
  recent: ['-createdAt', 'name'],
  price_asc: ['chargedCents', 'name'],
  price_desc: ['-chargedCents', 'name'],
  // Products without stock control come last, since their stock isn't known.
  stock_asc: ['-manageStock', 'stock', 'name'],
  stock_desc: ['-manageStock', '-stock', 'name'],
  best_sellers: ['-soldQty', 'name'],
} as const satisfies Record<Query['sort'], unknown>;

function productListItem(
  db: Db,
  product: StoredProduct,
  { canViewCost }: { canViewCost: boolean },
): ProductListItem {
  const cover = media.get(db, product.mediaIds[0]);
  return {
    id: product.id,
    name: product.name,
    thumbUrl: cover?.thumbUrl ?? null,
    imageUrl: cover?.url ?? null,
    categoryName: categories.get(db, product.categoryId)?.name ?? null,
    hasVariants: product.variants.length > 0,
    variantsCount: product.variants.length,
    isActive: product.isActive,
    showInCatalog: product.showInCatalog,
    isFeatured: product.isFeatured,
    code: product.code,
    barcode: product.barcode,
    priceCents: product.priceCents,
    promoPriceCents: product.promoPriceCents,
    costCents: canViewCost ? product.costCents : null,
    manageStock: product.manageStock,
    stock: product.stock,
    minStock: product.minStock,
    unit: product.unit,
  };
}
