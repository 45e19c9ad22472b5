import { stockCoverageQuerySchema } from '@torvi/contracts';
import { onOrder } from '../purchases/onOrder.ts';
import { endpoint } from '../server/endpoint.ts';
import { openStore } from '../stores/openStore.ts';
import { alertsFor } from './alerts.ts';
import { recalculate } from './analysedSales.ts';
import { stockCoverage } from './stockCoverage.ts';

export const intelligenceEndpoints = [
  // Every member, each about what she may open.
  endpoint('GET /intelligence/alerts', {}, (call) => ({ items: alertsFor(call) })),

  endpoint('POST /intelligence/refresh', { access: 'intelligence.view' }, (call) => {
    recalculate(call);
    return { ok: true };
  }),

  endpoint(
    'GET /intelligence/stock',
    { access: 'intelligence.view', query: stockCoverageQuerySchema },
    (call) => {
      const { db, storeId: companyId } = call;
      const shop = {
        db,
        companyId,
        timezone: openStore(call).timezone,
        onOrder: onOrder(db, companyId),
        showsCosts: call.can('products.view_cost'),
      };
      return stockCoverage(shop, call.query);
    },
  ),
];
