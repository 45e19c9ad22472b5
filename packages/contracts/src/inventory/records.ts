import type { PagedList } from '../lists/pages.ts';

/** Statuses of a stock count. Only an open count can be changed. */
export const inventoryCountStatuses = ['open', 'applied', 'canceled'] as const;
export type InventoryCountStatus = (typeof inventoryCountStatuses)[number];

export const inventoryScopes = ['all', 'categories', 'products'] as const;

/**
 * Products that a stock count covers. `categoryIds` is empty unless `type` is `categories`, and `productIds` unless it
 * is `products`.
 */
export interface InventoryCountScope {
  type: (typeof inventoryScopes)[number];
  categoryIds: string[];
  productIds: string[];
}

/** Stock count: compares the pieces on the shelves with the stock in the system. */
export interface InventoryCount {
  id: string;
  /** Consecutive number within the store. */
  number: number;
  name: string;
  status: InventoryCountStatus;
  scope: InventoryCountScope;
  notes: string | null;
  createdAt: string;
  startedByName: string | null;
  appliedAt: string | null;
  appliedByName: string | null;
  summary: InventoryCountSummary;
}

/** Totals of the whole stock count, even if a request asks for some of its items only. */
export interface InventoryCountSummary {
  itemsTotal: number;
  countedItems: number;
  pendingItems: number;
  itemsWithDifference: number;
  /** Number of surplus units minus number of missing units. */
  netUnits: number;
  netCostCents: number;
  unitsMissing: number;
  unitsSurplus: number;
  costMissingCents: number;
  costSurplusCents: number;
}

/** Line of a stock count, for one variant or for a product without variants. */
export interface InventoryCountItem {
  id: string;
  variantId: string | null;
  productName: string;
  variantName: string | null;
  code: string | null;
  sku: string | null;
  barcode: string | null;
  thumbUrl: string | null;
  unit: string;
  /** Quantity that should be on the shelf now: the stock, plus ordered pieces that aren't packed yet. */
  currentStock: number;
  /** Part of `currentStock` that belongs to orders. */
  orderedQty: number;
  /** Quantity that should have been on the shelf at the time of counting. `countedQty` is compared with it. */
  systemQty: number;
  /** Counted quantity. Null: not counted yet. */
  countedQty: number | null;
  difference: number | null;
  costCents: number | null;
  differenceCostCents: number | null;
}

export interface InventoryCountDetail extends InventoryCount {
  /**
   * True if a product that is counted for the first time has fewer pieces than expected. The missing pieces aren't
   * booked as losses.
   */
  missesFirstCounted: boolean;
  items: PagedList<InventoryCountItem>;
}

/** Response to entering counted quantities, with the changed lines. */
export interface InventoryItemsResult {
  summary: InventoryCountSummary;
  items: InventoryCountItem[];
}

export interface InventoryScanResult {
  item: InventoryCountItem;
  summary: InventoryCountSummary;
}

interface CountedPiece {
  itemId: string;
  productName: string;
  variantName: string | null;
}

interface InventoryAdjustment extends CountedPiece {
  stockBefore: number;
  stockAfter: number;
  /** Change of the stock. Negative: pieces were removed. */
  quantity: number;
}

interface InventorySkippedItem extends CountedPiece {
  reason: string;
}

export interface InventoryApplyResult {
  adjusted: InventoryAdjustment[];
  /** Items that nobody counted. Their stock stays unchanged. */
  uncounted: CountedPiece[];
  /** Items whose difference couldn't be applied, for example because the product was deleted. */
  skipped: InventorySkippedItem[];
}

/** Error details when a new stock count includes products of another open count. */
export interface CountOverlap {
  reason: 'COUNT_OVERLAP';
  countId: string;
  countNumber: number;
}
