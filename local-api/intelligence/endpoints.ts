import {
  productMatrixQuerySchema,
  productPairsQuerySchema,
  profitRankingQuerySchema,
  sizeGridQuerySchema,
  stockCoverageQuerySchema,
} from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { coveredShop, stockCoverage } from '../stock/stockCoverage.ts';
import { generateSummary, latestSummary } from './aiSummary.ts';
import { alertsFor } from './alerts.ts';
import { requestRecalculation } from './analysisConditions.ts';
import { highlightsFor } from './highlights.ts';
import { productMatrix } from './productMatrix.ts';
import { productPairs } from './productPairs.ts';
import { profitRanking } from './profitRanking.ts';
import { forgetFindings } from './recentFindings.ts';
import { sizeGridFor } from './sizeGrid.ts';

const access = 'intelligence.view';

export const intelligenceEndpoints = [
  // Open to all members. Each gets only alerts about pages that they can open.
  endpoint('GET /intelligence/alerts', {}, (call) => ({ items: alertsFor(call) })),

  endpoint('GET /intelligence/highlights', { access }, highlightsFor),

  endpoint('GET /intelligence/ai-summary', { access }, latestSummary),

  endpoint('POST /intelligence/ai-summary', { access }, generateSummary),

  endpoint('POST /intelligence/refresh', { access }, (call) => {
    requestRecalculation(call);
    forgetFindings(call);
    return { ok: true };
  }),

  endpoint('GET /intelligence/matrix', { access, query: productMatrixQuerySchema }, (call) =>
    productMatrix(call, call.query.days),
  ),

  endpoint('GET /intelligence/ranking', { access, query: profitRankingQuerySchema }, (call) =>
    profitRanking(call, call.query),
  ),

  endpoint('GET /intelligence/affinities', { access, query: productPairsQuerySchema }, (call) =>
    productPairs(call, call.query),
  ),

  endpoint('GET /intelligence/stock', { access, query: stockCoverageQuerySchema }, (call) =>
    stockCoverage(coveredShop(call), call.query),
  ),

  endpoint('GET /intelligence/grid', { access, query: sizeGridQuerySchema }, (call) =>
    sizeGridFor(call, call.query),
  ),
];
