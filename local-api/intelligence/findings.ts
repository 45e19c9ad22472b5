import {
  type AnalysisInfo,
  chargedPriceCents,
  type IdleStock,
  pairDirection,
  promotionPriceCents,
  stockCoverageDefaults,
  sumOf,
} from '@torvi/contracts';
import { countableItemsOf, listPriceCentsOf, stockedItemsOf } from '../products/stockedItems.ts';
import type { StoreCall } from '../server/call.ts';
import { idleStock } from '../stock/idleStock.ts';
import { type CoveredItem, coveredItems, coveredShop } from '../stock/stockCoverage.ts';
import { type JudgedProduct, judgedProducts } from './judgedProducts.ts';
import { trendOf } from './productMatrix.ts';
import { productPairs } from './productPairs.ts';
import { byScore } from './profitRanking.ts';

export const findingDays = 30;

/** Minimum values for a finding to be worth showing. */
const least = { piecesSold: 3, idleCents: 100_00, morePieces: 5, pairOrders: 3, pairLift: 1.5 };

/**
 * Facts about the store that are worth showing. They include costs and profits, so callers must check the user's
 * permissions.
 */
export interface Findings extends AnalysisInfo {
  salesCount: number;
  /** Products that are sold out or soon will be, with none on order. Those with the highest revenue come first. */
  runningOut: CoveredItem[];
  idle: IdleStock | null;
  pair: ReturnType<typeof pairDirection> | undefined;
  /** Best product of each class. Undefined: the class has no product with a profit. */
  star: JudgedProduct | undefined;
  hiddenGem: JudgedProduct | undefined;
  /** Popular product with a low margin, for which a higher price can be advised. */
  underpriced: JudgedProduct | undefined;
  /** Product with the greatest loss. */
  loss: JudgedProduct | undefined;
  rising: (JudgedProduct & { morePercent: number }) | undefined;
}

/** Tells whether a product made a profit. Only such products are shown as successes. */
const earns = ({ profitCents }: JudgedProduct) => (profitCents ?? 0) > 0;

/**
 * Tells whether a higher price can be advised. If the revenue is over 5 % lower than at today's regular price, the
 * product was sold at a discount, or its price has just been raised.
 */
function couldCostMore({ product, quantity, revenueCents }: JudgedProduct): boolean {
  if (!product.isActive || promotionPriceCents(product) !== null) return false;
  const items = stockedItemsOf(product);
  const averagePriceCents = sumOf(items, listPriceCentsOf) / items.length;
  return revenueCents >= 0.95 * quantity * averagePriceCents;
}

export function findingsOf(call: StoreCall): Findings {
  const judgement = judgedProducts(call, findingDays);
  const ranked = byScore(judgement.judged).filter(({ reason }) => reason === null);
  const earnersOf = (name: JudgedProduct['class']) =>
    ranked.filter((each) => each.class === name && earns(each));
  const [star] = earnersOf('estrela');
  return {
    ...judgement.info,
    salesCount: judgement.salesCount,
    ...shelfFindings(call, judgement),
    pair: pairOf(call),
    star,
    hiddenGem: earnersOf('joia_escondida')[0],
    underpriced: earnersOf('carro_chefe').find(couldCostMore),
    loss: ranked
      .filter(({ profitCents }) => (profitCents ?? 0) < 0)
      .sort((a, b) => (a.profitCents ?? 0) - (b.profitCents ?? 0))[0],
    rising: risingOf(judgement, star),
  };
}

function shelfFindings(
  call: StoreCall,
  { judged }: Pick<ReturnType<typeof judgedProducts>, 'judged'>,
): Pick<Findings, 'runningOut' | 'idle'> {
  const shop = { ...coveredShop(call), showsCosts: true };
  const stocked = countableItemsOf(judged.map(({ product }) => product));
  const asked = { days: findingDays, ...stockCoverageDefaults };
  const broughtIn = ({ item, soldQty }: CoveredItem) =>
    soldQty * chargedPriceCents(item.product, item.variant);
  const idle = idleStock(shop, stocked);
  return {
    runningOut: coveredItems(shop, stocked, asked)
      .filter(({ status }) => status === 'ruptura' || status === 'critico')
      .filter(({ soldQty, onOrderQty }) => soldQty >= least.piecesSold && onOrderQty === 0)
      .sort((a, b) => broughtIn(b) - broughtIn(a)),
    idle: idle.valueCents >= least.idleCents ? idle : null,
  };
}

function pairOf(call: StoreCall): Findings['pair'] {
  const pair = productPairs(call, { days: 90, sort: 'frequentes', limit: 30 }).items.find(
    ({ orders, lift }) => orders >= least.pairOrders && lift >= least.pairLift,
  );
  return pair && pairDirection(pair);
}

function risingOf(
  { judged, piecesBefore }: ReturnType<typeof judgedProducts>,
  star: JudgedProduct | undefined,
): Findings['rising'] {
  const soldBefore = piecesBefore();
  const [most] = judged
    .filter((each) => each.reason === null && earns(each) && each.product.id !== star?.product.id)
    .map((each) => {
      const before = soldBefore.get(each.product.id) ?? 0;
      return { ...each, more: each.quantity - before, ...trendOf(each.quantity, before) };
    })
    .filter(({ trend, more }) => trend === 'up' && more >= least.morePieces)
    .sort((a, b) => b.more - a.more);
  return most && { ...most, morePercent: most.trendPercent ?? 0 };
}
