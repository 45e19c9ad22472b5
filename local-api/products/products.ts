import type { Product, ProductVariant } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { ChargedPrices } from './prices.ts';

/** A sellable thing as it is kept. Balances change only through `moveStock`. */
export interface StoredProduct
  extends Omit<Product, 'categoryName' | 'supplierName' | 'thumbUrl' | 'images'> {
  companyId: string;
  isActive: boolean;
  /** In the order in which they are shown. */
  mediaIds: string[];
  /** What was charged before the latest change of prices: carts may still hold it. */
  formerPrices: ChargedPrices;
  createdAt: string;
  deletedAt: string | null;
}

export const products = new Collection<StoredProduct>('products', {
  store: (product) => product.companyId,
});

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
