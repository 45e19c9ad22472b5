import {
  type OutputOf,
  type ProductListItem,
  type productListQuerySchema,
  stockStatusOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import { soldQuantities } from '../orders/soldQuantities.ts';
import { byName, searchFor } from '../server/lists.ts';
import { categories } from './categories.ts';
import { barcodesOf, ownCodesOf } from './codes.ts';
import { chargedPriceCents } from './prices.ts';
import { products, type StoredProduct } from './products.ts';
import { countedFirst } from './stockedItems.ts';

type Query = OutputOf<typeof productListQuerySchema>;
type Order = (a: StoredProduct, b: StoredProduct) => number;

export function findProducts(db: Db, storeId: string, query: Query): StoredProduct[] {
  const { q = '', categoryId, featured, active } = query;
  const isFound = searchFor(q);
  return products
    .ofStore(db, storeId)
    .filter(
      (product) =>
        product.deletedAt === null &&
        // Barcodes are scanned: a part of one would find products at random.
        (isFound(product.name, ...product.tags, ...ownCodesOf(product)) ||
          barcodesOf(product).includes(q)) &&
        (categoryId === undefined || product.categoryId === categoryId) &&
        (featured === undefined || product.isFeatured === featured) &&
        (active === undefined || product.isActive === active) &&
        hasStock(product, query.stock) &&
        lacks(product, query.missing),
    )
    .sort(byName)
    .sort(orderOf(db, storeId, query.sort));
}

function hasStock(product: StoredProduct, wanted: Query['stock']): boolean {
  if (wanted === 'managed') return product.manageStock;
  if (wanted === 'unmanaged') return !product.manageStock;
  return wanted === 'all' || stockStatusOf(product) === wanted;
}

/** Only what the shop sells needs a cost, and only what its catalogue shows needs a photo. */
function lacks(product: StoredProduct, missing: Query['missing']): boolean {
  const { isActive, showInCatalog, variants, mediaIds } = product;
  switch (missing) {
    case 'cost': {
      const sold = variants.length > 0 ? variants : [product];
      return isActive && sold.some(({ costCents }) => (costCents ?? product.costCents) === null);
    }
    case 'photo':
      return isActive && showInCatalog && mediaIds.length === 0;
    default:
      return true;
  }
}

function orderOf(db: Db, storeId: string, sort: Query['sort']): Order {
  switch (sort) {
    case 'name':
      return () => 0;
    case 'recent':
      return (a, b) => b.createdAt.localeCompare(a.createdAt);
    case 'price_asc':
      return (a, b) => chargedPriceCents(a) - chargedPriceCents(b);
    case 'price_desc':
      return (a, b) => chargedPriceCents(b) - chargedPriceCents(a);
    case 'stock_asc':
      return (a, b) => countedFirst(a, b) || a.stock - b.stock;
    case 'stock_desc':
      return (a, b) => countedFirst(a, b) || b.stock - a.stock;
    case 'best_sellers': {
      const sold = soldQuantities(db, storeId);
      return (a, b) => (sold.get(b.id) ?? 0) - (sold.get(a.id) ?? 0);
    }
  }
}

export function productListItem(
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
