/*
 * Answers the report requests and the home screen of a store with figures worked out from its sold
 * orders. Most handlers turn the call into a store and a span of days, join both into a sales
 * condition with `soldInStore`, and hand that condition, or the sales it selects, to the
 * calculations. Permissions are checked here and passed on as flags or conditions, so the
 * calculations don't need the call. The dashboard has no access rule of its own, so it has to
 * decide figure by figure what the user may see.
 */
import {
  addDays,
  customersReportQuerySchema,
  type DashboardSummary,
  type ProductsReport,
  periodQuerySchema,
  productsReportQuerySchema,
  type SalesReport,
  salesReportQuerySchema,
  stockInsightsQuerySchema,
  todayInZone,
} from '@torvi/contracts';
import { members } from '../accounts/members.ts';
import { customers } from '../customers/customers.ts';
import { takings } from '../finance/takings.ts';
import { inProgress } from '../orders/orderFacts.ts';
import { ownSalesConditions, visibleTo } from '../orders/orderList.ts';
import { orders } from '../orders/orders.ts';
import { linkedProduct, products, shortProducts } from '../products/products.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { momentsOf, withExclusiveEnd } from '../server/lists.ts';
import { type Span, spanBefore, spanOf } from '../server/spanOf.ts';
import { coveredShop } from '../stock/stockCoverage.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf, type StoredStore } from '../stores/stores.ts';
import { missingCosts } from './missingCosts.ts';
import { customersAbc, productsReport, sellersReport } from './rankings.ts';
import { salesReport, salesWithAvgTicket, totalsOf, usualGranularity } from './salesReport.ts';
import {
  hadSoldBefore,
  type SoldOrder,
  salesConditionFor,
  soldIn,
  soldOrders,
  sumOfSales,
} from './soldOrders.ts';
import { stockInsights } from './stockInsights.ts';

const access = 'reports.view';

export const reportEndpoints = [
  // Open to all members. Which figures it contains depends on the user's permissions.
  endpoint('GET /reports/dashboard', {}, dashboard),

  endpoint('GET /reports/sales', { access, query: salesReportQuerySchema }, (call): SalesReport => {
    // The handler loads the totals twice, for the requested span and for the one before it, and
    // adds the detailed report of the requested span.
    const store = currentStore(call);
    const span = spanOf(store, call.query);
    const { granularity } = call.query;
    const showsCosts = call.can('products.view_cost');
    // Both periods go through this one function, so their totals follow the same rules and can be
    // compared.
    const totalsIn = (some: Span) =>
      totalsOf(call.db, soldInStore(store, some), besideSales(call, store, some), showsCosts);
    const earlier = spanBefore(span);
    const previous = totalsIn(earlier);
    const { from } = momentsOf(earlier, store.timezone);
    // An earlier period without sales gives nothing to compare with. The second check looks at the
    // time before that period began, so a store that only started selling during it gets no
    // comparison either.
    const isComparable = previous.salesCount > 0 && hadSoldBefore(call.db, store.id, from);
    // Without the permission to see costs, `missingCostCents` is 0, so a 0 doesn't prove that
    // every cost is known.
    return {
      totals: totalsIn(span),
      previous: isComparable ? previous : null,
      missingCostCents: showsCosts ? missingCosts(call.db, store, span).amountCents : 0,
      ...salesReport(call.db, soldInStore(store, span), span, {
        granularity: granularity === 'auto' ? usualGranularity(span) : granularity,
        timezone: store.timezone,
        showsCosts,
      }),
    };
  }),

  endpoint('GET /reports/customers', { access, query: customersReportQuerySchema }, (call) => {
    const store = currentStore(call);
    const sold = soldInStore(store, spanOf(store, call.query));
    // Gives one row per customer. Sales without a customer share a row with `customerId` null,
    // which `customersAbc` drops.
    const sales = soldOrders.groups(call.db, sold, {
      by: ['customerId'],
      sum: ['salesCount', 'revenueCents'],
    });
    return customersAbc(sales, call.query, (id) => {
      // Sales outlive their customer. If the id is no longer found, the empty object lets both
      // defaults apply, and the revenue stays in the ranking.
      const { name = 'Cliente excluído', phone = null } = customers.get(call.db, id) ?? {};
      return { name, phone };
    });
  }),

  endpoint('GET /reports/sellers', { access, query: periodQuerySchema }, (call) => {
    const store = currentStore(call);
    const { commissionEnabled, defaultCommissionPercent } = companyOf(store).settings.sales;
    // Maps each member's user id to the member's own commission percentage.
    const own = new Map(
      members
        .find(call.db, { companyId: store.id })
        .map(({ userId, commissionPercent }) => [userId, commissionPercent]),
    );
    // An own percentage of 0 is kept, because `??` falls back to the default only on null or
    // undefined. With a default of 5, a member with 0 gets 0 and a member without a value gets 5.
    // Sales without a seller id earn no commission.
    return sellersReport(call.db, soldInStore(store, spanOf(store, call.query)), (sellerId) =>
      commissionEnabled && sellerId !== null ? (own.get(sellerId) ?? defaultCommissionPercent) : 0,
    );
  }),

  endpoint('GET /reports/products', { access, query: productsReportQuerySchema }, (call) => {
    const store = currentStore(call);
    const sold = soldInStore(store, spanOf(store, call.query));
    const sales = soldOrders.stream(call.db, sold, { order: 'soldAt' });
    const { items } = productsReport(sales, call.query, call.can('products.view_cost'));
    // Runs after the report has applied its limit, so products are looked up just for the rows
    // that are returned.
    const linked = items.map((item) => ({
      ...item,
      productId: linkedProduct(call.db, item.productId),
    }));
    return { items: linked } satisfies ProductsReport;
  }),

  endpoint('GET /reports/stock-insights', { access, query: stockInsightsQuerySchema }, (call) =>
    stockInsights(coveredShop(call), call.query),
  ),
];

/**
 * Passes on just the two fields that the condition needs, so every report here selects the sales
 * of a span in the same way.
 */
const soldInStore = ({ id: companyId, timezone }: StoredStore, span: Span) =>
  salesConditionFor({ companyId, timezone }, span);

/**
 * Adds the two totals that don't come from the sold orders. Fees count on the day of the payment,
 * and cancellations at the moment the order had been completed.
 */
function besideSales({ db }: Call, { id: companyId, timezone }: StoredStore, span: Span) {
  // `paidOn` is compared by day, whereas `completedAt` below needs moments in the store's time
  // zone.
  const paidOn = withExclusiveEnd(span);
  // Without `by` there is at most one row. If nothing was paid in the span, `fees` is undefined
  // and the sum becomes 0.
  const [fees] = takings.groups(
    db,
    { companyId, kind: 'sale', paidOn },
    { by: [], sum: ['feeCents'] },
  );
  // Leaves out orders that were canceled before they became a sale, since they have no `completedAt`.
  const completedAt = momentsOf(span, timezone);
  return {
    feesCents: fees?.feeCents ?? 0,
    canceledCount: orders.count(db, { companyId, completedAt, status: 'canceled' }),
  };
}

// The home screen ---------------------------------------------------------------------------------------

function dashboard(call: Call): DashboardSummary {
  const { db } = call;
  const store = currentStore(call);
  const { id: companyId, timezone } = store;
  const today = todayInZone(timezone);
  // Whoever may open the reports sees the sales of the whole store there, so either permission is
  // enough.
  const seesAll = call.can('sales.view_all') || call.can('reports.view');
  const seesFiado = call.can('customers.fiado') || call.can('finance.view');
  // Without these permissions, the condition is narrowed to the user's own sales. Spreading
  // `false` adds nothing. Each sales figure and the top products below build on this object, but
  // `hasSales` looks at the whole store.
  const sold = { companyId, timezone, ...(!seesAll && { anyOf: ownSalesConditions(call) }) };
  const salesOf = (daysAgo: number) => {
    const date = addDays(today, -daysAgo);
    return {
      date,
      sales: salesWithAvgTicket(sumOfSales(db, salesConditionFor(sold, { from: date, to: date }))),
    };
  };
  // Today and yesterday are used twice below, as single figures and as the end of the seven days,
  // so they are calculated once.
  const [latest, before] = [salesOf(0), salesOf(1)];

  const listed = { companyId, isListed: true } as const;
  // A negative balance is a debt. Customers with credit are left out, so their money doesn't
  // reduce what others owe. Balances of -30_00 and -20_00 give a sum of -50_00, which is shown as
  // 50_00.
  const [owed] = customers.groups(
    db,
    { companyId, balanceCents: { before: 0 } },
    { by: [], sum: ['balanceCents'] },
  );
  return {
    today: latest.sales,
    yesterday: before.sales,
    last7Days: [...[6, 5, 4, 3, 2].map(salesOf), before, latest].map(
      ({ date, sales: { revenueCents, salesCount } }) => ({ date, revenueCents, salesCount }),
    ),
    openOrdersCount: orders.count(db, [
      { companyId, status: inProgress, isConditional: false },
      visibleTo(call),
    ]),
    fiadoOutstandingCents: seesFiado ? 0 - (owed?.balanceCents ?? 0) : 0,
    topProductsToday: topProducts(soldIn(db, sold, { from: today, to: today })),
    catalogPublished: store.catalog.isPublished,
    hasSales: soldOrders.first(db, { companyId }, { order: 'soldAt' }) !== undefined,
    productsCount: products.count(db, listed),
    stockConfigured: products.count(db, { ...listed, manageStock: true }) > 0,
    lowStockCount: products.count(db, { companyId, anyOf: Object.values(shortProducts) }),
  };
}

/**
 * The home screen is open to members who may not see costs, so the report is calculated without
 * them and just four fields are passed on.
 */
const topProducts = (sales: readonly SoldOrder[]) =>
  productsReport(sales, { sort: 'revenue', limit: 5 }, false).items.map(
    ({ name, revenueCents, quantity, unit }) => ({ name, revenueCents, quantity, unit }),
  );
