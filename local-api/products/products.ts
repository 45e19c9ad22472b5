import { codeKey, type Product, type ProductVariant, stockStatusOf } from '@torvi/contracts';
import { Collection, type ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { listText, searchText } from '../database/where.ts';
import { type ChargedPrices, chargedPriceCents } from './prices.ts';

/** A sellable thing as it is kept. Balances change only through `moveStock`. */
export interface StoredProduct
  extends Omit<Product, 'categoryName' | 'supplierName' | 'thumbUrl' | 'images'> {
  companyId: string;
  isActive: boolean;
  /** In the order in which they are shown. */
  mediaIds: string[];
  /** What was charged before the latest change of prices: carts may still hold it. */
  formerPrices: ChargedPrices;
  /** In all sales, without the pieces that came back. */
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

/** For links to a product's page, which is gone once the product was deleted. */
export function linkedProduct(db: Db, id: string | null): string | null {
  const product = products.get(db, id);
  return product?.deletedAt === null ? product.id : null;
}

/** Of each colour and size on sale: the others of a product may have plenty. */
function itemStatusesOf({ manageStock, stock, minStock, variants }: StoredProduct) {
  const onSale = variants.filter(({ isActive }) => isActive);
  const items = variants.length > 0 ? onSale : [{ stock, minStock }];
  return items.map((item) =>
    stockStatusOf({ manageStock, stock: item.stock, minStock: item.minStock ?? minStock }),
  );
}

const onSale = { isListed: true, isActive: true } as const;

/** Products to buy again, as at least one colour or size is short. What never sold is not missed. */
export const shortProducts = {
  out: { ...onSale, itemStatuses: { lists: 'out' }, soldQty: { from: 1 } },
  low: { ...onSale, itemStatuses: { lists: 'low' } },
} satisfies Record<string, ConditionOf<typeof products>>;

/** Only what the shop sells, or has sold, needs a cost. */
function lacksCost({ isActive, soldQty, variants, costCents }: StoredProduct): boolean {
  const costs = variants.length > 0 ? variants.map((each) => each.costCents) : [null];
  return (isActive || soldQty > 0) && costs.some((cost) => (cost ?? costCents) === null);
}

/** The shop's own codes, of the product and of its variants. */
export function ownCodesOf({ code, variants }: StoredProduct) {
  return [code, ...variants.map(({ sku }) => sku)];
}

export function barcodesOf({ barcode, variants }: StoredProduct) {
  return [barcode, ...variants.map((variant) => variant.barcode)];
}

/** Whatever the counter finds it by. */
export const codesOf = (product: StoredProduct) => [...ownCodesOf(product), ...barcodesOf(product)];

/** What every product has until it is told otherwise. */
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
