import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import { choice, queryInteger } from '../schema/pieces.ts';
import { type CoverageStatus, coverageStatuses } from './coverage.ts';

/** From ordering until the goods arrive, and for how many days of sales they should last then. */
export interface StockCoverageParams {
  leadTimeDays: number;
  targetDays: number;
}

export const stockCoverageDefaults: StockCoverageParams = { leadTimeDays: 7, targetDays: 30 };

/** Whatever suggests a purchase asks for these. */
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

/** How long the stock lasts, and what to buy so that it lasts longer. */
export interface StockCoverageReport {
  /** What has to be bought most urgently comes first. */
  items: StockCoverageItem[];
  /** Of all, not only of those in `items`. */
  counts: Record<CoverageStatus, number>;
  /** Of all for which a purchase is suggested. */
  suggestedCount: number;
  /** From ordering until the goods arrive. */
  leadTimeDays: number;
  /** The days of sales that a purchase covers once it has arrived. */
  targetDays: number;
  idle: IdleStock;
  generatedAt: string;
  /** `live`: worked out for this answer. */
  source: string;
}

interface ShelfItem {
  productId: string;
  variantId: string | null;
  name: string;
  variantName: string | null;
  /** Product and variant as one name. */
  label: string;
  imageUrl: string | null;
  stock: number;
  unit: string;
}

export interface StockCoverageItem extends ShelfItem {
  sku: string | null;
  status: CoverageStatus;
  /** Null when nothing of it was sold lately. */
  coverageDays: number | null;
  stockoutDate: DayKey | null;
  soldQty: number;
  /** Without the days on which there was none to sell. It rests on a week at least. */
  dailyAvg: number;
  /** Ordered from suppliers and not yet received. */
  onOrderQty: number;
  /** Promised to customers beyond what is there, where the server tells. */
  missingQty?: number;
  /** 0: no purchase is needed. */
  suggestedQty: number;
  unitCostCents: number | null;
}

/** What has not sold for `days`, and the money in it. */
export interface IdleStock {
  days: number;
  /** Pieces; what is weighed or measured counts as one. */
  units: number;
  /** Null when no cost is known, or for members who may not see costs. */
  costCents: number | null;
  valueCents: number;
  unitsWithoutCost: number;
  /** Of all things that lie idle. `items` has those of most value. */
  itemsCount: number;
  items: IdleStockItem[];
}

export interface IdleStockItem extends ShelfItem {
  /** Null when it never sold. */
  daysWithoutSale: number | null;
  costCents: number | null;
  valueCents: number;
}
