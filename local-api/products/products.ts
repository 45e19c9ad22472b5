import {
  chargedPriceCents,
  codeKey,
  type Product,
  type ProductVariant,
  stockStatusOf,
} from '@torvi/contracts';
import { Collection, type ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { similarText } from '../database/similarText.ts';
import { listText, searchText } from '../database/where.ts';
import type { ChargedPrices } from './prices.ts';

/** Product as stored. Its stock changes only through `moveStock` and `moveStocks`. */
export interface StoredProduct
  extends Omit<Product, 'categoryName' | 'supplierName' | 'thumbUrl' | 'images'> {
  companyId: string;
  isActive: boolean;
  /** Ids of the photos, in the order in which they are shown. */
  mediaIds: string[];
  /** Prices from before the latest change. Carts that were filled earlier may still have them. */
  formerPrices: ChargedPrices;
  /** Quantity sold so far, without returned pieces. */
  soldQty: number;
  createdAt: string;
  deletedAt: string | null;
}

export const products = new Collection('products', {
  columns: (product: StoredProduct) => ({
    companyId: product.companyId,
    isListed: product.deletedAt === null,
    name: searchText(product.name),
    text: searchText(product.name, ...product.tags, ...ownCodesOf(product)),
    codeKeys: listText(codesOf(product).map(codeKey)),
    similarText: similarText(
      product.name,
      ...product.tags,
      ...ownCodesOf(product),
      ...new Set(product.variants.flatMap(({ name }) => name.split(' / '))),
    ),
    categoryId: product.categoryId,
    isActive: product.isActive,
    isFeatured: product.isFeatured,
    manageStock: product.manageStock,
    stockStatus: stockStatusOf(product),
    itemStatuses: listText(itemStatusesOf(product)),
    stock: product.stock,
    soldQty: product.soldQty,
    chargedCents: chargedPriceCents(product),
    createdAt: product.createdAt,
    lacksCost: lacksCost(product),
    lacksPhoto: product.isActive && product.showInCatalog && product.mediaIds.length === 0,
  }),
  indexes: [
    ['companyId', 'isListed', 'similarText'],
    [
      'companyId',
      'isListed',
      'name',
      'text',
      'codeKeys',
      'categoryId',
      'isActive',
      'isFeatured',
      'manageStock',
      'stockStatus',
      'itemStatuses',
      'stock',
      'soldQty',
      'chargedCents',
      'createdAt',
      'lacksCost',
      'lacksPhoto',
    ],
  ],
});

/** Returns the product's id if its page can be linked. Null: the product was deleted. */
export function linkedProduct(db: Db, id: string | null): string | null {
  const product = products.get(db, id);
  return product?.deletedAt === null ? product.id : null;
}

/**
 * Returns the stock status of each active variant, or of a product without variants. The total stock of the product
 * wouldn't show that one variant has run out.
 */
function itemStatusesOf({ manageStock, stock, minStock, variants }: StoredProduct) {
  const onSale = variants.filter(({ isActive }) => isActive);
  const items = variants.length > 0 ? onSale : [{ stock, minStock }];
  return items.map((item) =>
    stockStatusOf({ manageStock, stock: item.stock, minStock: item.minStock ?? minStock }),
  );
}

const onSale = { isListed: true, isActive: true } as const;

/**
 * Conditions for products to buy again, because at least one variant has run out or is low. Products that never sold
 * don't count as run out.
 */
export const shortProducts = {
  out: { ...onSale, itemStatuses: { lists: 'out' }, soldQty: { from: 1 } },
  low: { ...onSale, itemStatuses: { lists: 'low' } },
} satisfies Record<string, ConditionOf<typeof products>>;

/** Tells whether a cost is missing. Inactive products that never sold don't need one. */
function lacksCost({ isActive, soldQty, variants, costCents }: StoredProduct): boolean {
  const costs = variants.length > 0 ? variants.map((each) => each.costCents) : [null];
  return (isActive || soldQty > 0) && costs.some((cost) => (cost ?? costCents) === null);
}

/** Returns the codes that the store has given to the product and its variants, without barcodes. */
export function ownCodesOf({ code, variants }: StoredProduct) {
  return [code, ...variants.map(({ sku }) => sku)];
}

export function barcodesOf({ barcode, variants }: StoredProduct) {
  return [barcode, ...variants.map((variant) => variant.barcode)];
}

/** Returns all codes by which the product is found at the counter. */
export const codesOf = (product: StoredProduct) => [...ownCodesOf(product), ...barcodesOf(product)];

/** Default values of a new product. */
export const plainProduct: Omit<
  StoredProduct,
  'id' | 'companyId' | 'name' | 'priceCents' | 'createdAt'
> = {
  description: null,
  promoPriceCents: null,
  costCents: null,
  lastCostCents: null,
  categoryId: null,
  supplierId: null,
  code: null,
  barcode: null,
  unit: 'un',
  tags: [],
  isActive: true,
  isFeatured: false,
  showInCatalog: true,
  aiGenerated: false,
  manageStock: false,
  stock: 0,
  minStock: null,
  weightGrams: null,
  lengthCm: null,
  widthCm: null,
  heightCm: null,
  options: [],
  variants: [],
  mediaIds: [],
  formerPrices: {},
  soldQty: 0,
  deletedAt: null,
};

export const plainVariant: Omit<ProductVariant, 'id' | 'name'> = {
  options: {},
  sku: null,
  barcode: null,
  priceCents: null,
  costCents: null,
  stock: 0,
  minStock: null,
  isActive: true,
};
