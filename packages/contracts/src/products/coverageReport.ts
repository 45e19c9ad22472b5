import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import { choice, queryInteger } from '../schema/pieces.ts';
import { type CoverageStatus, coverageStatuses } from './coverage.ts';

/** Days until a purchase is delivered, and days of sales that it should cover after that. */
export interface StockCoverageParams {
  leadTimeDays: number;
  targetDays: number;
}

export const stockCoverageDefaults: StockCoverageParams = { leadTimeDays: 7, targetDays: 30 };

/** Query parameters that all purchase suggestions share. */
export const coverageParams = {
  leadTimeDays: queryInteger(0, 120, stockCoverageDefaults.leadTimeDays),
  targetDays: queryInteger(1, 365, stockCoverageDefaults.targetDays),
};

export const stockCoverageQuerySchema = v.object({
  ...coverageParams,
  days: queryInteger(7, 180, 30),
  status: v.optional(choice(coverageStatuses)),
  limit: queryInteger(1, 1_000, 300),
});

/** Report on how long the stock lasts, with suggested purchases. */
export interface StockCoverageReport {
  /** Products and variants, most urgent purchase first. */
  items: StockCoverageItem[];
  /** Number of products and variants at each level, including those that `items` leaves out. */
  counts: Record<CoverageStatus, number>;
  /** Number of products and variants with a suggested purchase, including those that `items` leaves out. */
  suggestedCount: number;
  /** Days from the order until the goods arrive. */
  leadTimeDays: number;
  /** Days of sales that a purchase should cover after its arrival. */
  targetDays: number;
  idle: IdleStock;
  generatedAt: string;
  /** Always `live`: the report was calculated for this request. */
  source: string;
}

interface ShelfItem {
  productId: string;
  variantId: string | null;
  name: string;
  variantName: string | null;
  /** Name of product and variant together. */
  label: string;
  imageUrl: string | null;
  stock: number;
  unit: string;
}

export interface StockCoverageItem extends ShelfItem {
  sku: string | null;
  status: CoverageStatus;
  /** Days until the stock runs out. Null: there were no recent sales. */
  coverageDays: number | null;
  stockoutDate: DayKey | null;
  soldQty: number;
  /** Average quantity sold per day. Days without stock don't count, but sales are divided by at least 7 days. */
  dailyAvg: number;
  /** Quantity ordered from suppliers that hasn't arrived yet. */
  onOrderQty: number;
  /** Quantity that customers have ordered and the store doesn't have. Absent: unknown. */
  missingQty?: number;
  /** Quantity to buy. 0: no purchase needed. */
  suggestedQty: number;
  unitCostCents: number | null;
}

/** Stock without a sale in the last `days` days, and its value. */
export interface IdleStock {
  days: number;
  /** Number of pieces. Goods sold by weight or length count as one piece. */
  units: number;
  /** Null: no cost is known, or the member may not see costs. */
  costCents: number | null;
  valueCents: number;
  unitsWithoutCost: number;
  /** Number of all idle products and variants. `items` holds only the most valuable ones. */
  itemsCount: number;
  items: IdleStockItem[];
}

export interface IdleStockItem extends ShelfItem {
  /** Null: never sold. */
  daysWithoutSale: number | null;
  costCents: number | null;
  valueCents: number;
}
