import type { MatrixWaitingReason, ProductMatrixClass } from './matrixClasses.ts';

/** In all these records, margins and profits are null for users without permission to see costs. */

export interface AnalysisInfo {
  generatedAt: string;
  /** `nightly`: calculated at night. `live`: recalculated on request, with all sales up to that moment. */
  source: string;
}

interface AnalysedProduct {
  productId: string;
  name: string;
  imageUrl: string | null;
  categoryName: string | null;
  quantity: number;
  unit: string;
  /** Number of orders that contain the product. */
  orders: number;
  revenueCents: number;
}

/** Classification of all products by sales and profit margin. */
export interface ProductMatrix extends AnalysisInfo {
  days: number;
  /** Number of all sales, including those of goods that aren't registered as products. */
  salesCount: number;
  /** Minimum number of orders that a product needs to be classified, for example as "Estrela". */
  minOrders: number;
  costVisible: boolean;
  /** Percentage of the revenue that goes to taxes, card fees and commissions. */
  chargesPercent: number;
  /**
   * Measure of popularity. True: number of orders, because some goods are sold by weight or length. False: number of
   * pieces sold.
   */
  comparesSales: boolean;
  cutoffs: {
    eligibleCount: number;
    /** Share of all sales, in percent, from which a product counts as selling well. */
    popularityPercent: number | null;
    marginPercent: number | null;
  };
  counts: Record<ProductMatrixClass | 'waiting', number>;
  items: ProductMatrixItem[];
  /** Products that were sold, but have no class yet. */
  waiting: MatrixWaitingItem[];
}

export type ProductTrend = 'up' | 'down' | 'stable' | 'new';

export interface ProductMatrixItem extends AnalysedProduct {
  class: ProductMatrixClass | null;
  sharePercent: number | null;
  avgPriceCents: number;
  marginPercent: number | null;
  profitCents: number | null;
  /** Change in the quantity sold, compared with the previous period of the same length. */
  trend: ProductTrend;
  trendPercent: number | null;
}

export interface MatrixWaitingItem extends AnalysedProduct {
  reason: MatrixWaitingReason | null;
}

/** Ranking of products by the requested figure, the best first. Products without this figure come last. */
export interface ProfitRanking extends AnalysisInfo {
  days: number;
  minOrders: number;
  costVisible: boolean;
  /** Measure of popularity. True: number of orders. False: number of pieces sold. */
  comparesSales: boolean;
  /** Numbers of products with and without a score, including those that `items` leaves out. */
  counts: { withScore: number; withoutScore: number };
  items: ProfitRankingItem[];
}

export interface ProfitRankingItem extends AnalysedProduct {
  class: ProductMatrixClass | null;
  /** Score for profit and popularity, 100 for the best product. Null: see `reason`. */
  score: number | null;
  /** Reason why the product has no score. */
  reason: MatrixWaitingReason | null;
  marginPercent: number | null;
  profitCents: number | null;
}

/** Products that customers buy together, sorted by the number of shared orders or by the strength of the pair. */
export interface ProductPairs extends AnalysisInfo {
  days: number;
  totalOrders: number;
  /** Minimum number of orders with both products for them to count as a pair. */
  minPairOrders: number;
  /** Number of all pairs, including those that `items` leaves out. */
  pairsCount: number;
  items: ProductPair[];
}

export interface ProductPair {
  a: PairProduct;
  b: PairProduct;
  /** Percentage of the orders with product `a` that also contain `b`. */
  confidenceAB: number;
  confidenceBA: number;
  /** How much more often the two products are bought together than by chance. 2: twice as often. */
  lift: number;
  orders: number;
}

export interface PairProduct {
  productId: string;
  name: string;
  imageUrl: string | null;
}

/** Numbers of pieces sold in each size, colour or other option, and their shares of all pieces sold. */
export interface SizeGrid {
  scope: { name: string };
  days: number;
  generatedAt: string;
  totalSold: number;
  /** True: too few pieces were sold for reliable shares. */
  lowData: boolean;
  options: SizeGridOption[];
  suggestion: SizeGridSuggestion | null;
  crossTable: SizeGridCrossTable | null;
}

export interface SizeGridOption {
  kind: 'size' | 'color' | 'other';
  name: string;
  values: SizeGridValue[];
}

export interface SizeGridValue {
  value: string;
  sharePercent: number;
  soldQty: number;
  /** Stock of this value. Null: no stock control. */
  stock: number | null;
  /** Percentage of the available pieces that were sold. Null: unknown, or no pieces were available. */
  sellThroughPercent: number | null;
}

/** Suggested number of pieces of each size when buying a pack. */
export interface SizeGridSuggestion {
  packSize: number;
  optionName: string;
  text: string;
  lines: { value: string; qty: number; percent: number }[];
}

export interface SizeGridCrossTable {
  colorOption: string;
  sizeOption: string;
  colors: string[];
  sizes: string[];
  cells: { color: string; size: string; soldQty: number; stock: number | null }[];
}

/** Short finding from the analyses, for example that a product is running out. */
export interface IntelligenceHighlight {
  id: string;
  /** Subject of the finding: `stockout`, `loss`, `star`, `idle_capital`, `hidden_gem`, `trend`, `pair` or another. */
  kind: string;
  tone: 'success' | 'warning' | 'info' | 'danger';
  text: string;
  body?: string;
  /** Path of the screen with the details. */
  link: string;
}

export interface IntelligenceHighlights {
  generatedAt: string;
  /** True: calculated up to a minute ago, so the latest sales may be missing. */
  mayBeOutdated?: boolean;
  items: IntelligenceHighlight[];
}
