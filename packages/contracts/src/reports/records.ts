import type { DayKey } from '../dates/days.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { OrderSource } from '../orders/status.ts';

/** Profits, margins and costs are null for members who may not see what goods cost. */

export interface DaySales {
  revenueCents: number;
  salesCount: number;
  avgTicketCents: number;
}

/** How the shop is doing today. */
export interface DashboardSummary {
  today: DaySales;
  yesterday: DaySales;
  /** Today comes last. */
  last7Days: { date: DayKey; revenueCents: number; salesCount: number }[];
  openOrdersCount: number;
  fiadoOutstandingCents: number;
  /** The best first. */
  topProductsToday: { name: string; revenueCents: number; quantity: number; unit: string }[];
  catalogPublished: boolean;
  hasSales: boolean;
  productsCount: number;
  stockConfigured: boolean;
  /** Products of which at least one colour or size is low or sold out. */
  lowStockCount: number;
}

export const reportGranularities = ['hour', 'day', 'week', 'month'] as const;
export type ReportGranularity = (typeof reportGranularities)[number];

export interface SalesReportTotals extends DaySales {
  /** Without what had no known cost, and null when nothing had one. */
  profitCents: number | null;
  marginPercent: number | null;
  /** What goods without a known cost were sold for. */
  withoutCostCents: number | null;
  itemsSold: number;
  discountsCents: number;
  feesCents: number;
  canceledCount: number;
}

export interface SalesReport {
  granularity: ReportGranularity;
  totals: SalesReportTotals;
  /** The span of the same length before; null when there were no sales in it. */
  previous: SalesReportTotals | null;
  /** What was sold without a cost that can still be entered. */
  missingCostCents: number;
  /** Every part of the period, those without sales too. */
  series: SalesBucket[];
  byPaymentMethod: {
    method: PaymentMethodType;
    label: string;
    amountCents: number;
    count: number;
  }[];
  bySource: { source: OrderSource; revenueCents: number; count: number }[];
  /** The sales by when the customer ordered. Weekday 0 is Sunday. */
  heatmap: { weekday: number; hour: number; salesCount: number; revenueCents: number }[];
}

export interface SalesBucket {
  /** "2025-03-05T14", "2025-03-05", the first day of a week, "2025-03". */
  key: string;
  label: string;
  revenueCents: number;
  salesCount: number;
  profitCents: number | null;
}

export const abcClasses = ['A', 'B', 'C'] as const;
export type AbcClass = (typeof abcClasses)[number];

export interface CustomersAbcReport {
  /** The best first. */
  items: {
    customerId: string;
    name: string;
    phone: string | null;
    abcClass: AbcClass;
    revenueCents: number;
    ordersCount: number;
    sharePercent: number;
    cumulativePercent: number;
  }[];
  /** How many customers each class has, listed or not. */
  summary: Record<AbcClass, number>;
}

export interface SellersReport {
  items: {
    sellerId: string | null;
    name: string;
    revenueCents: number;
    salesCount: number;
    avgTicketCents: number;
    commissionCents: number;
    sharePercent: number;
  }[];
}

export interface ProductsReport {
  items: {
    productId: string | null;
    name: string;
    quantity: number;
    unit: string;
    revenueCents: number;
    sharePercent: number;
    profitCents: number | null;
  }[];
}

/** The money that came in and went out, on the days on which it did. */
export interface FinanceSummary {
  incomeCents: number;
  expenseCents: number;
  netCents: number;
  salesIncomeCents: number;
  fiadoReceivedCents: number;
  otherIncomeCents: number;
  /** Every day, in order. */
  series: { date: DayKey; incomeCents: number; expenseCents: number }[];
}

/** Of how many days the sales can be held against the stock. */
export const stockWindows = ['30', '60', '90'] as const;
export type StockWindow = (typeof stockWindows)[number];

/** The stock against the sales of the last days. Only what the shop counts is in it. */
export interface StockInsightsReport {
  days: number;
  /** Of all that lies still, listed or not. */
  stalledTotals: {
    products: number;
    units: number;
    valueCents: number;
    costCents: number | null;
  };
  /** In stock and not sold in these days, unless it came in them. What holds most money comes first. */
  stalled: {
    productId: string;
    name: string;
    /** The colours and sizes that are meant; none when it is the whole product. */
    variantNames: string[];
    /** Null when it never sold. */
    daysWithoutSale: number | null;
    stock: number;
    unit: string;
    stockValueCents: number;
  }[];
  bySize: ({ size: string } & SellThrough)[];
  /** What to buy for the next days, the most urgent first. */
  restock: {
    productId: string;
    variantId: string | null;
    name: string;
    variantName: string | null;
    unit: string;
    soldQty: number;
    dailyAvg: number;
    stock: number;
    suggestedQty: number;
  }[];
  /** Of all that should be bought, listed or not. */
  restockCount: number;
  /** What sold most comes first. */
  turnover: ({
    name: string;
    variantName: string | null;
    /** Null when it did not sell. */
    daysOfStock: number | null;
  } & SellThrough)[];
  turnoverCount: number;
}

interface SellThrough {
  soldQty: number;
  stock: number;
  /** What sold, of all there was to sell. */
  sellThroughPercent: number;
}
