import type { DayKey } from '../dates/days.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { OrderSource } from '../orders/status.ts';

/** In all reports, profits, margins and costs are null for members who may not see costs. */

export interface DaySales {
  revenueCents: number;
  salesCount: number;
  avgTicketCents: number;
}

/** Today's figures for the start page. */
export interface DashboardSummary {
  today: DaySales;
  yesterday: DaySales;
  /** Oldest day first, today last. */
  last7Days: { date: DayKey; revenueCents: number; salesCount: number }[];
  openOrdersCount: number;
  fiadoOutstandingCents: number;
  /** Products with the highest sales first. */
  topProductsToday: { name: string; revenueCents: number; quantity: number; unit: string }[];
  catalogPublished: boolean;
  hasSales: boolean;
  productsCount: number;
  stockConfigured: boolean;
  /** Number of products with at least one variant that is low or out of stock. */
  lowStockCount: number;
}

export const reportGranularities = ['hour', 'day', 'week', 'month'] as const;
export type ReportGranularity = (typeof reportGranularities)[number];

export interface SalesReportTotals extends DaySales {
  /** Profit on the goods whose cost is known. Null: no cost is known, or the member may not see costs. */
  profitCents: number | null;
  marginPercent: number | null;
  /** Sales of goods whose cost isn't known. */
  withoutCostCents: number | null;
  itemsSold: number;
  discountsCents: number;
  feesCents: number;
  canceledCount: number;
}

export interface SalesReport {
  granularity: ReportGranularity;
  totals: SalesReportTotals;
  /**
   * Totals of the period before this one, which has the same length. Null: that period had no sales, or the store's
   * first sale was in it.
   */
  previous: SalesReportTotals | null;
  /** Sales of goods whose cost is missing and can still be entered. */
  missingCostCents: number;
  /** All parts of the period, including those without sales. */
  series: SalesBucket[];
  byPaymentMethod: {
    method: PaymentMethodType;
    label: string;
    amountCents: number;
    count: number;
  }[];
  bySource: { source: OrderSource; revenueCents: number; count: number }[];
  /** Sales by weekday and hour of the customer's order. Weekday 0 is Sunday. */
  heatmap: { weekday: number; hour: number; salesCount: number; revenueCents: number }[];
}

export interface SalesBucket {
  /** Start of this part: "2025-03-05T14" for an hour, "2025-03-05" for a day or a week, "2025-03" for a month. */
  key: string;
  label: string;
  revenueCents: number;
  salesCount: number;
  profitCents: number | null;
}

export const abcClasses = ['A', 'B', 'C'] as const;
export type AbcClass = (typeof abcClasses)[number];

export interface CustomersAbcReport {
  /** Customers with the highest sales first. */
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
  /** Number of customers in each class, including those that `items` leaves out. */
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

/** Money received and paid in the period. Each amount counts on the day on which it was paid. */
export interface FinanceSummary {
  incomeCents: number;
  expenseCents: number;
  netCents: number;
  salesIncomeCents: number;
  fiadoReceivedCents: number;
  otherIncomeCents: number;
  /** Every day of the period, oldest first. */
  series: { date: DayKey; incomeCents: number; expenseCents: number }[];
}

/** Numbers of days for which the stock report can show sales. */
export const stockWindows = ['30', '60', '90'] as const;
export type StockWindow = (typeof stockWindows)[number];

/** Report that compares the stock with recent sales. Products without stock control are left out. */
export interface StockInsightsReport {
  days: number;
  /** Totals for all products without recent sales, including those that `stalled` leaves out. */
  stalledTotals: {
    products: number;
    units: number;
    valueCents: number;
    costCents: number | null;
  };
  /** Products in stock that neither sold nor arrived in the last `days` days. Highest stock value first. */
  stalled: {
    productId: string;
    name: string;
    /** Names of the variants that didn't sell. Empty: the whole product didn't sell. */
    variantNames: string[];
    /** Null: never sold. */
    daysWithoutSale: number | null;
    stock: number;
    unit: string;
    stockValueCents: number;
  }[];
  bySize: ({ size: string } & SellThrough)[];
  /** Suggested purchases, most urgent first. */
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
  /** Number of all suggested purchases, including those that `restock` leaves out. */
  restockCount: number;
  /** Products and variants with the highest quantity sold first. */
  turnover: ({
    name: string;
    variantName: string | null;
    /** Days until the stock runs out. Null: no recent sales. */
    daysOfStock: number | null;
  } & SellThrough)[];
  turnoverCount: number;
}

interface SellThrough {
  soldQty: number;
  stock: number;
  /** Quantity sold as a percentage of quantity sold plus stock. */
  sellThroughPercent: number;
}
