import type { StockMovementKind, StockStatus } from './stock.ts';

/** A product as its form shows it. Costs are null for members who may not see them. */
export interface Product
  extends Omit<ProductListItem, 'imageUrl' | 'hasVariants' | 'variantsCount' | 'isActive'> {
  /** The unit cost of the last purchase received. */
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
  /** The first is the cover. */
  images: ProductImage[];
  /** Its texts came from the suggestion of the AI. */
  aiGenerated: boolean;
}

/** What a product comes in: "Tamanho" with its values. */
export interface ProductOption {
  id: string;
  name: string;
  values: string[];
}

/** One combination of option values. */
export interface ProductVariant {
  id: string;
  /** "P / Preto". */
  name: string;
  /** The chosen value by option name. */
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

interface ProductImage {
  id: string;
  /** The uploaded file, sent back in `imageMediaIds`. */
  mediaId: string;
  url: string;
  /** May be empty: `url` serves then. */
  thumbUrl: string;
}

/** A row of the product list. */
export interface ProductListItem {
  id: string;
  name: string;
  /** Of the cover. */
  thumbUrl: string | null;
  imageUrl: string | null;
  categoryName: string | null;
  hasVariants: boolean;
  variantsCount: number;
  isActive: boolean;
  showInCatalog: boolean;
  isFeatured: boolean;
  /** The shop's own code. */
  code: string | null;
  barcode: string | null;
  priceCents: number;
  promoPriceCents: number | null;
  /** The average of what the pieces in stock cost. Null for members who may not see costs. */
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

/** Option values to apply to a product in one go. */
export interface VariationTemplate {
  id: string;
  name: string;
  values: string[];
}

/** One thing on the shelf: a product without variants, or one variant. */
export interface StockItem {
  productId: string;
  variantId: string | null;
  name: string;
  variantName: string | null;
  thumbUrl: string | null;
  status: StockStatus;
  manageStock: boolean;
  stock: number;
  /** The minimum that applies, which may be the product's. */
  minStock: number | null;
  unit: string;
  priceCents: number;
  /** What customers pay today, also in a promotion. */
  chargedPriceCents?: number;
  costCents: number | null;
}

/** Pieces that the balance no longer has, but the shelf still does: nobody has packed them for their orders yet. */
export interface OrderedPieces {
  variantId: string | null;
  quantity: number;
}

export interface StockSummary {
  /** All pieces at their sale price. */
  totalValueCents: number;
  /** Null for members who may not see costs. */
  totalCostCents: number | null;
  /** Pieces; what is weighed or measured counts as one. */
  itemsInStock: number;
  unmanagedCount: number;
  lowStockCount: number;
  outOfStockCount: number;
}

export interface StockMovement {
  id: string;
  type: StockMovementKind;
  /** Positive adds, negative removes. */
  quantity: number;
  balanceAfter: number;
  reason: string | null;
  unitCostCents: number | null;
  variantName: string | null;
  createdAt: string;
  /** Null when nobody in person moved the stock. */
  userName: string | null;
  orderId: string | null;
  orderNumber: number | null;
  purchaseId: string | null;
  purchaseNumber: number | null;
  inventoryCountId: string | null;
  inventoryCountNumber: number | null;
  inventoryCountName: string | null;
}

/** A movement in the history of the whole shop. */
export interface StockFeedMovement extends StockMovement {
  /** None once the product was deleted. */
  productId: string | null;
  variantId: string | null;
  productName: string;
}

export interface ProductImportResult {
  created: number;
  /** Rows of goods that the shop already has, by their place in the request. */
  skipped: { row: number; reason: string }[];
}

/** The answer to an image that was sent in. */
export interface UploadedImage {
  id: string;
  url: string;
  thumbUrl: string;
}

/** What the AI proposes for a registration. It names an existing category, or a new one. */
export interface ProductSuggestion {
  name?: string;
  description?: string;
  categoryId?: string;
  categoryName?: string;
  tags?: string[];
  variantOptions?: { name: string; values: string[] }[];
}

export interface AiStatus {
  /** False while the assistant is out of service. */
  available: boolean;
}
