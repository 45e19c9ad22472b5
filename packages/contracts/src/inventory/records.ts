import type { PagedList } from '../lists/pages.ts';

/** A count that is applied or canceled stays so. */
export const inventoryCountStatuses = ['open', 'applied', 'canceled'] as const;
export type InventoryCountStatus = (typeof inventoryCountStatuses)[number];

export const inventoryScopes = ['all', 'categories', 'products'] as const;

/** What a count covers. The lists are empty unless the type asks for them. */
export interface InventoryCountScope {
  type: (typeof inventoryScopes)[number];
  categoryIds: string[];
  productIds: string[];
}

/** A count of what really lies on the shelves. */
export interface InventoryCount {
  id: string;
  /** Running, per store. */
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

/** Always of the whole count, whatever part of it was asked for. */
export interface InventoryCountSummary {
  itemsTotal: number;
  countedItems: number;
  pendingItems: number;
  itemsWithDifference: number;
  /** Below 0 when pieces are missing overall. */
  netUnits: number;
  netCostCents: number;
  unitsMissing: number;
  unitsSurplus: number;
  costMissingCents: number;
  costSurplusCents: number;
}

/** One thing to count: a product without variants, or one variant. */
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
  /** What should lie on the shelf right now: the balance, and ordered pieces that nobody has packed yet. */
  currentStock: number;
  /** How many of these belong to such an order. */
  orderedQty: number;
  /** The quantity with which the count compares: that of the moment in which it was counted. */
  systemQty: number;
  /** Null: not counted yet. */
  countedQty: number | null;
  difference: number | null;
  costCents: number | null;
  differenceCostCents: number | null;
}

export interface InventoryCountDetail extends InventoryCount {
  /** Pieces are missing of a product that no count had before: they aren't lost. */
  missesFirstCounted: boolean;
  items: PagedList<InventoryCountItem>;
}

/** The answer to typed counts, with the lines as they are now. */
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
  /** What was added, or below 0, taken off. */
  quantity: number;
}

interface InventorySkippedItem extends CountedPiece {
  reason: string;
}

export interface InventoryApplyResult {
  adjusted: InventoryAdjustment[];
  /** Nobody counted these: they kept their stock. */
  uncounted: CountedPiece[];
  /** Counted with a difference, and not adjusted all the same. */
  skipped: InventorySkippedItem[];
}

/** With the refusal of a count over products that another open one counts already. */
export interface CountOverlap {
  reason: 'COUNT_OVERLAP';
  countId: string;
  countNumber: number;
}
