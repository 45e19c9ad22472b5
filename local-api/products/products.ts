import { Collection } from '../database/collection.ts';

/** A sellable thing as it is kept. Balances change only through `moveStock`. */
export interface StoredProduct {
  id: string;
  companyId: string;
  name: string;
  description: string | null;
  priceCents: number;
  promoPriceCents: number | null;
  costCents: number | null;
  lastCostCents: number | null;
  categoryId: string | null;
  supplierId: string | null;
  code: string | null;
  barcode: string | null;
  unit: string;
  tags: string[];
  isActive: boolean;
  isFeatured: boolean;
  showInCatalog: boolean;
  aiGenerated: boolean;
  manageStock: boolean;
  /** With variants, the sum of their balances. */
  stock: number;
  minStock: number | null;
  weightGrams: number | null;
  lengthCm: number | null;
  widthCm: number | null;
  heightCm: number | null;
  options: StoredOption[];
  variants: StoredVariant[];
  /** In the order in which they are shown. */
  mediaIds: string[];
  createdAt: string;
  deletedAt: string | null;
}

export interface StoredOption {
  id: string;
  name: string;
  values: string[];
}

export interface StoredVariant {
  id: string;
  name: string;
  options: Record<string, string>;
  sku: string | null;
  barcode: string | null;
  /** Null means the product's own, here and below. */
  priceCents: number | null;
  costCents: number | null;
  stock: number;
  minStock: number | null;
  isActive: boolean;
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
  deletedAt: null,
};
