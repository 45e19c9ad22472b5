import type { StockMovementKind, StockStatus } from './stock.ts';

/** A product with all its details. Costs are null for members who may not see them. */
export interface Product
  extends Omit<ProductListItem, 'imageUrl' | 'hasVariants' | 'variantsCount' | 'isActive'> {
  /** Unit cost in the last purchase that was received. */
  lastCostCents: number | null;
  description: string | null;
  categoryId: string | null;
  tags: string[];
  weightGrams: number | null;
  lengthCm: number | null;
  widthCm: number | null;
  heightCm: number | null;
  supplierId: string | null;
  supplierName: string | null;
  options: ProductOption[];
  variants: ProductVariant[];
  /** Images in display order. The first one is the cover. */
  images: ProductImage[];
  /** True: the texts came from an AI suggestion. */
  aiGenerated: boolean;
}

/** An option of a product, such as "Tamanho", with its values. */
export interface ProductOption {
  id: string;
  name: string;
  values: string[];
}

/** One combination of option values, such as size P in black. */
export interface ProductVariant {
  id: string;
  /** Values joined by slashes: "P / Preto". */
  name: string;
  /** Value of each option, by option name. */
  options: Record<string, string>;
  sku: string | null;
  barcode: string | null;
  /** Null: the product's price applies. The same is true of `costCents` and `minStock`. */
  priceCents: number | null;
  costCents: number | null;
  stock: number;
  minStock: number | null;
  isActive: boolean;
}

interface ProductImage {
  id: string;
  /** Id of the uploaded file. Requests send it in `imageMediaIds`. */
  mediaId: string;
  url: string;
  /** Empty: there is no thumbnail, so `url` is shown. */
  thumbUrl: string;
}

export interface ProductListItem {
  id: string;
  name: string;
  /** Thumbnail of the cover image. */
  thumbUrl: string | null;
  imageUrl: string | null;
  categoryName: string | null;
  hasVariants: boolean;
  variantsCount: number;
  isActive: boolean;
  showInCatalog: boolean;
  isFeatured: boolean;
  /** Code that the store gave the product. */
  code: string | null;
  barcode: string | null;
  priceCents: number;
  promoPriceCents: number | null;
  /** Average cost of the pieces in stock. Null: unknown, or the member may not see costs. */
  costCents: number | null;
  manageStock: boolean;
  /** For a product with variants, the sum of their stock. */
  stock: number;
  minStock: number | null;
  unit: string;
}

export interface ProductCategory {
  id: string;
  name: string;
  color: string | null;
  /** Position among the category tabs, at the counter and in the catalogue. */
  sortOrder: number;
  showInCatalog: boolean;
  isActive: boolean;
  productsCount: number;
}

/** A named list of option values that can be added to a product in one step. */
export interface VariationTemplate {
  id: string;
  name: string;
  values: string[];
}

/** A product without variants, or a single variant. */
export interface StockItem {
  productId: string;
  variantId: string | null;
  name: string;
  variantName: string | null;
  thumbUrl: string | null;
  status: StockStatus;
  manageStock: boolean;
  stock: number;
  /** Minimum stock of the variant, or else of its product. */
  minStock: number | null;
  unit: string;
  priceCents: number;
  /** Price that customers pay now, including promotions. */
  chargedPriceCents?: number;
  costCents: number | null;
}

/** Pieces that customers have ordered and that are still on the shelf. They are already subtracted from the stock. */
export interface OrderedPieces {
  variantId: string | null;
  quantity: number;
}

export interface StockSummary {
  /** Value of the stock at sale prices. */
  totalValueCents: number;
  /** Null: the member may not see costs. */
  totalCostCents: number | null;
  /** Number of pieces. Goods sold by weight or length count as one piece. */
  itemsInStock: number;
  unmanagedCount: number;
  lowStockCount: number;
  outOfStockCount: number;
}

export interface StockMovement {
  id: string;
  type: StockMovementKind;
  /** Quantity added to the stock. Negative: removed. */
  quantity: number;
  balanceAfter: number;
  reason: string | null;
  unitCostCents: number | null;
  variantName: string | null;
  createdAt: string;
  /** Null: the movement was booked automatically. */
  userName: string | null;
  orderId: string | null;
  orderNumber: number | null;
  purchaseId: string | null;
  purchaseNumber: number | null;
  inventoryCountId: string | null;
  inventoryCountNumber: number | null;
  inventoryCountName: string | null;
}

/** A stock movement in the list for the whole store, with its product. */
export interface StockFeedMovement extends StockMovement {
  /** Null: the product was deleted. */
  productId: string | null;
  variantId: string | null;
  productName: string;
}

export interface ProductImportResult {
  created: number;
  /** Rows that weren't imported because the product exists already. `row` is the index in the request. */
  skipped: { row: number; reason: string }[];
}

export interface UploadedImage {
  id: string;
  url: string;
  thumbUrl: string;
}

/**
 * An AI suggestion for a product's fields. The category is an existing one (`categoryId`) or a new one
 * (`categoryName`).
 */
export interface ProductSuggestion {
  name?: string;
  description?: string;
  categoryId?: string;
  categoryName?: string;
  tags?: string[];
  variantOptions?: { name: string; values: string[] }[];
}

export interface AiStatus {
  /** False: the AI service can't be used at the moment. */
  available: boolean;
}
