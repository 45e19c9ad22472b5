import {
  type OutputOf,
  type ProfitRanking,
  type profitRankingQuerySchema,
  roundToDecimals,
  sortRanking,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { type JudgedProduct, judgedProducts, minOrders, shownProduct } from './judgedProducts.ts';

export function profitRanking(
  call: Call,
  { days, sort, limit }: OutputOf<typeof profitRankingQuerySchema>,
): ProfitRanking {
  const { info, comparesSales, judged } = judgedProducts(call, days);
  const costVisible = call.can('products.view_cost');
  const withScore = judged.filter(({ reason }) => reason === null).length;
  const ranked = byScore(judged).map((each) => ({
    ...each,
    marginPercent: costVisible ? each.marginPercent : null,
    profitCents: costVisible ? each.profitCents : null,
  }));
  return {
    days,
    minOrders,
    costVisible,
    comparesSales,
    counts: { withScore, withoutScore: judged.length - withScore },
    items: sortRanking(ranked, sort)
      .slice(0, limit)
      .map((each) => ({
        ...shownProduct(call.db, each),
        class: each.class,
        score: each.score,
        reason: each.reason,
        marginPercent: each.marginPercent,
        profitCents: each.profitCents,
      })),
    ...info,
  };
}

/** Returns the products with their scores, the highest score first. Products without a score come last. */
export function byScore(judged: readonly JudgedProduct[]) {
  const scores = scoresOf(judged.filter(({ reason }) => reason === null));
  return sortRanking(
    judged.map((each) => ({ ...each, score: scores.get(each) ?? null })),
    'score',
  );
}

/**
 * Returns scores from 0 to 100. Profit counts 60 % and popularity 40 %, each in relation to the highest value of all
 * products. The best product always has 100, and a loss counts as no profit.
 */
function scoresOf(products: readonly JudgedProduct[]): Map<JudgedProduct, number> {
  const profitOf = ({ profitCents }: JudgedProduct) => Math.max(0, profitCents ?? 0);
  const most = (figureOf: (product: JudgedProduct) => number) =>
    products.reduce((best, product) => Math.max(best, figureOf(product)), 0) || 1;
  const mostProfit = most(profitOf);
  const mostPopular = most(({ popularity }) => popularity);
  const pointsOf = (product: JudgedProduct) =>
    (0.6 * profitOf(product)) / mostProfit + (0.4 * product.popularity) / mostPopular;
  const mostPoints = most(pointsOf);
  return new Map(
    products.map((product) => [
      product,
      roundToDecimals((pointsOf(product) * 100) / mostPoints, 1),
    ]),
  );
}
