import type { MatrixWaitingReason, ProductMatrixClass } from './matrixClasses.ts';

/** Margins and profits are null for members who may not see what goods cost. */

/** When an analysis was worked out. */
export interface AnalysisInfo {
  generatedAt: string;
  /** `live`: with the sales of that moment, because somebody asked for it. */
  source: string;
}

interface AnalysedProduct {
  productId: string;
  name: string;
  imageUrl: string | null;
  categoryName: string | null;
  quantity: number;
  unit: string;
  /** The orders in which it was. */
  orders: number;
  revenueCents: number;
}

/** How much each product sells and earns. */
export interface ProductMatrix extends AnalysisInfo {
  days: number;
  /** Also those of goods that are no products of the shop. */
  salesCount: number;
  /** A product with fewer orders is not judged yet. */
  minOrders: number;
  costVisible: boolean;
  /** What tax, cards and commissions take of the revenue. */
  chargesPercent: number;
  /** How much a product sells is told by the sales that contain it, not by its pieces. */
  comparesSales: boolean;
  cutoffs: {
    eligibleCount: number;
    /** From this share on, a product sells a lot. */
    popularityPercent: number | null;
    marginPercent: number | null;
  };
  counts: Record<ProductMatrixClass | 'waiting', number>;
  items: ProductMatrixItem[];
  /** Sold, and not judged yet. */
  waiting: MatrixWaitingItem[];
}

export type ProductTrend = 'up' | 'down' | 'stable' | 'new';

export interface ProductMatrixItem extends AnalysedProduct {
  class: ProductMatrixClass | null;
  sharePercent: number | null;
  avgPriceCents: number;
  marginPercent: number | null;
  profitCents: number | null;
  /** Pieces sold, against the days before. */
  trend: ProductTrend;
  trendPercent: number | null;
}

export interface MatrixWaitingItem extends AnalysedProduct {
  reason: MatrixWaitingReason | null;
}

/** The products by what they earn and sell, the best first. Those without the figure that sorts them come last. */
export interface ProfitRanking extends AnalysisInfo {
  days: number;
  minOrders: number;
  costVisible: boolean;
  /** As in the matrix. */
  comparesSales: boolean;
  /** Of all products, not only of those in `items`. */
  counts: { withScore: number; withoutScore: number };
  items: ProfitRankingItem[];
}

export interface ProfitRankingItem extends AnalysedProduct {
  class: ProductMatrixClass | null;
  /** The best has 100. */
  score: number | null;
  /** Why there is no score. */
  reason: MatrixWaitingReason | null;
  marginPercent: number | null;
  profitCents: number | null;
}

/** What goes together, the most frequent first unless the strongest are asked for. */
export interface ProductPairs extends AnalysisInfo {
  days: number;
  totalOrders: number;
  /** So many orders together make a pair. */
  minPairOrders: number;
  /** Of all of them, not only of those in `items`. */
  pairsCount: number;
  items: ProductPair[];
}

export interface ProductPair {
  a: PairProduct;
  b: PairProduct;
  /** Of the orders with `a`, how many also had `b`, in percent. */
  confidenceAB: number;
  confidenceBA: number;
  /** How many times more often than by chance. */
  lift: number;
  orders: number;
}

export interface PairProduct {
  productId: string;
  name: string;
  imageUrl: string | null;
}

/** In what proportion sizes and colours sell. */
export interface SizeGrid {
  scope: { name: string };
  days: number;
  generatedAt: string;
  totalSold: number;
  /** Too few pieces to rely on. */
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
  /** Null where the stock is not counted. */
  stock: number | null;
  /** What sold, of all there was to sell. */
  sellThroughPercent: number | null;
}

/** How to divide a pack among the sizes. */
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

/** One finding, in a sentence. */
export interface IntelligenceHighlight {
  id: string;
  /** `stockout`, `loss`, `star`, `idle_capital`, `hidden_gem`, `trend`, `pair` or another. */
  kind: string;
  tone: 'success' | 'warning' | 'info' | 'danger';
  text: string;
  body?: string;
  /** The address in the app where it is looked into. */
  link: string;
}

export interface IntelligenceHighlights {
  generatedAt: string;
  items: IntelligenceHighlight[];
}
