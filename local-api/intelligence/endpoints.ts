import { stockCoverageQuerySchema } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { openStore } from '../stores/openStore.ts';
import { stockCoverage } from './stockCoverage.ts';

export const intelligenceEndpoints = [
  endpoint(
    'GET /intelligence/stock',
    { access: 'intelligence.view', query: stockCoverageQuerySchema },
    (call) => {
      const { db, storeId: companyId } = call;
      const shop = {
        db,
        companyId,
        timezone: openStore(call).timezone,
        onOrder: new Map<string, number>(),
        showsCosts: call.can('products.view_cost'),
      };
      return stockCoverage(shop, call.query);
    },
  ),
];
