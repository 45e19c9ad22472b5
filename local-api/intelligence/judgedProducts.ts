import {
  type AnalysisInfo,
  analyzePrice,
  type IntelligencePeriod,
  isFractionalUnit,
  type MatrixWaitingReason,
  type ProductMatrix,
  type ProductMatrixClass,
  roundQty,
  roundToDecimals,
  sumOf,
  totalChargesPercent,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { thumbUrlOf } from '../media/media.ts';
import { categories } from '../products/categories.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { cacheBySales } from '../reports/cacheBySales.ts';
import { lacksCost, soldOrders } from '../reports/soldOrders.ts';
import type { StoreCall } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';
import { analysisConditions } from './analysisConditions.ts';

/**
 * Minimum number of orders with a product. With fewer, its figures may be chance, so it gets no class such as
 * "estrela".
 */
export const minOrders = 5;

export interface JudgedProduct {
  product: StoredProduct;
  quantity: number;
  /** Number of pieces sold. If `comparesSales` is true: number of orders that contain the product. */
  popularity: number;
  /** Percentage of the summed `popularity` of all products that have a class. */
  sharePercent: number;
  orders: number;
  revenueCents: number;
  class: ProductMatrixClass | null;
  /** Reason why the product has no class. Null: it has one. */
  reason: MatrixWaitingReason | null;
  /** Revenue minus costs and charges. Null: there were no sales, or a cost is unknown. */
  profitCents: number | null;
  marginPercent: number | null;
}

interface Judgement {
  info: AnalysisInfo;
  salesCount: number;
  chargesPercent: number;
  cutoffs: ProductMatrix['cutoffs'];
  /**
   * Whether products are compared by orders instead of pieces. This is the case if one of them is sold by weight or
   * length.
   */
  comparesSales: boolean;
  /** All products that are for sale or were sold in the analysed days, except deleted ones. */
  judged: JudgedProduct[];
  /**
   * Returns the quantity of each product that was sold in the period of the same length directly before. Empty: the
   * store is too new to compare.
   */
  piecesBefore: () => ReadonlyMap<string | null, number>;
}

export function judgedProducts(call: StoreCall, days: IntelligencePeriod): Judgement {
  const { info, lately, before } = analysisConditions(call, days);
  const { pricing } = companyOf(currentStore(call)).settings;
  const sold = productsIn(call.db, lately);
  const measured = products
    .find(call.db, { companyId: call.storeId, isListed: true })
    .filter(({ id, isActive }) => isActive || sold.has(id))
    .map((product) => {
      const found = sold.get(product.id) ?? notSold;
      const { orders, revenueCents } = found;
      const costCents = found.lacksCost ? null : found.costCents;
      const earned =
        orders === 0 || costCents === null ? null : analyzePrice(revenueCents, costCents, pricing);
      return {
        product,
        quantity: roundQty(found.quantity),
        orders,
        revenueCents,
        reason: reasonToWait(orders, costCents),
        profitCents: earned?.profitCents ?? null,
        // Without revenue, a margin can't be calculated. Products that were given away count as a loss of 100 %.
        marginPercent: earned && (earned.marginOnSalePercent ?? -100),
      };
    });

  const eligible = measured.filter(({ reason }) => reason === null);
  const comparesSales = eligible.some(({ product }) => isFractionalUnit(product.unit));
  const popularityOf = ({ quantity, orders }: Pick<JudgedProduct, 'quantity' | 'orders'>) =>
    comparesSales ? orders : quantity;
  const allPopularity = sumOf(eligible, popularityOf);
  const cutoffs = cutoffsOf(eligible.map(({ marginPercent }) => marginPercent ?? 0));
  return {
    info,
    salesCount: soldOrders.count(call.db, lately),
    chargesPercent: totalChargesPercent(pricing),
    cutoffs,
    comparesSales,
    judged: measured.map((each) => {
      const popularity = popularityOf(each);
      const shared = { ...each, popularity, sharePercent: percentage(popularity, allPopularity) };
      return { ...shared, class: each.reason ? null : classOf(shared, cutoffs) };
    }),
    piecesBefore: () => {
      const soldBefore = before ? [...productsIn(call.db, before)] : [];
      return new Map(soldBefore.map(([id, { quantity }]) => [id, quantity]));
    },
  };
}

/**
 * Returns a percentage with four decimals, since shares are tiny in a store with thousands of products. Classes use the
 * same rounded values that the app shows.
 */
const percentage = (part: number, whole: number) =>
  whole > 0 ? roundToDecimals((part * 100) / whole, 4) : 0;

interface SoldProduct {
  quantity: number;
  orders: number;
  revenueCents: number;
  /** Sum of those costs that are known. */
  costCents: number;
  lacksCost: boolean;
}

const notSold: SoldProduct = {
  quantity: 0,
  orders: 0,
  revenueCents: 0,
  costCents: 0,
  lacksCost: false,
};

const productsIn = cacheBySales((sales) => {
  const products = new Map<string | null, SoldProduct>();
  for (const { lines } of sales) {
    for (const [place, line] of lines.entries()) {
      const { productId } = line;
      const product = products.get(productId) ?? { ...notSold };
      products.set(productId, product);
      product.quantity += line.quantity;
      product.revenueCents += line.revenueCents;
      product.costCents += line.costCents;
      product.lacksCost ||= lacksCost(line);
      // An order with several variants of the same product counts once.
      if (lines.findIndex((other) => other.productId === productId) === place) product.orders += 1;
    }
  }
  return products;
});

/**
 * Returns why a product has no class yet. A missing cost is returned only if nothing else is missing: the product then
 * gets its class as soon as a user enters the cost.
 */
function reasonToWait(orders: number, costCents: number | null): MatrixWaitingReason | null {
  if (orders === 0) return 'sem_venda';
  if (orders < minOrders) return 'poucos_pedidos';
  return costCents === null ? 'sem_custo' : null;
}

function cutoffsOf(margins: readonly number[]): ProductMatrix['cutoffs'] {
  const eligibleCount = margins.length;
  if (eligibleCount === 0) return { eligibleCount, popularityPercent: null, marginPercent: null };
  return {
    eligibleCount,
    // 70 % of the share that each product would have if all sold equally well.
    popularityPercent: percentage(0.7, eligibleCount),
    marginPercent: roundToDecimals(sumOf(margins, (margin) => margin) / eligibleCount, 2),
  };
}

function classOf(
  { sharePercent, marginPercent }: Pick<JudgedProduct, 'sharePercent' | 'marginPercent'>,
  cutoffs: ProductMatrix['cutoffs'],
): ProductMatrixClass {
  const sellsWell = sharePercent >= (cutoffs.popularityPercent ?? 0);
  const earnsWell = (marginPercent ?? 0) >= (cutoffs.marginPercent ?? 0);
  if (sellsWell) return earnsWell ? 'estrela' : 'carro_chefe';
  return earnsWell ? 'joia_escondida' : 'encalhe';
}

/** Returns the product's fields that all analyses show. */
export function shownProduct(db: Db, { product, quantity, orders, revenueCents }: JudgedProduct) {
  const { id: productId, name, categoryId, mediaIds, unit } = product;
  return {
    productId,
    name,
    imageUrl: thumbUrlOf(db, mediaIds),
    categoryName: categories.get(db, categoryId)?.name ?? null,
    quantity,
    unit,
    orders,
    revenueCents,
  };
}
