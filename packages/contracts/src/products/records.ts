/** A row of the product list. */
export interface ProductListItem {
  id: string;
  name: string;
  thumbUrl: string | null;
  imageUrl: string | null;
  categoryName: string | null;
  hasVariants: boolean;
  variantsCount: number;
  isActive: boolean;
  showInCatalog: boolean;
  isFeatured: boolean;
  code: string | null;
  barcode: string | null;
  priceCents: number;
  promoPriceCents: number | null;
  /** Also null for members who may not see costs. */
  costCents: number | null;
  manageStock: boolean;
  /** With variants, the sum of their balances. */
  stock: number;
  minStock: number | null;
  unit: string;
}

export interface ProductCategory {
  id: string;
  name: string;
  color: string | null;
  /** Its place among the tabs of the counter and of the catalogue. */
  sortOrder: number;
  showInCatalog: boolean;
  isActive: boolean;
  productsCount: number;
}
