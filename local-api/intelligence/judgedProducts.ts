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
import { analysedSales } from './analysedSales.ts';

/** What sold less often than this may have done so by chance. */
export const minOrders = 5;

export interface JudgedProduct {
  product: StoredProduct;
  quantity: number;
  /** For comparing it with others: its pieces, or the sales that contain it. */
  popularity: number;
  /** Of the popularity of all products that have a class. */
  sharePercent: number;
  orders: number;
  revenueCents: number;
  class: ProductMatrixClass | null;
  /** Why it has no class. */
  reason: MatrixWaitingReason | null;
  /** What charges and goods leave of the revenue. Null without a sale or a known cost. */
  profitCents: number | null;
  marginPercent: number | null;
}

interface Judgement {
  info: AnalysisInfo;
  salesCount: number;
  chargesPercent: number;
  cutoffs: ProductMatrix['cutoffs'];
  /** Kilos and pieces don't compare: where some goods are weighed or measured, the sales of each count. */
  comparesSales: boolean;
  /** All that the shop sells or has sold in these days, and still knows. */
  judged: JudgedProduct[];
  /** Reads how many pieces of each product were sold in as many days before. */
  piecesBefore: () => ReadonlyMap<string | null, number>;
}

export function judgedProducts(call: StoreCall, days: IntelligencePeriod): Judgement {
  const { info, lately, before } = analysedSales(call, days);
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
        // Whatever was given away lost all that it had cost.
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
    piecesBefore: () =>
      new Map([...productsIn(call.db, before)].map(([id, { quantity }]) => [id, quantity])),
  };
}

/** Fine enough for a shop with thousands of products, and for a class to follow from what is shown. */
const percentage = (part: number, whole: number) =>
  whole > 0 ? roundToDecimals((part * 100) / whole, 4) : 0;

interface SoldProduct {
  quantity: number;
  orders: number;
  revenueCents: number;
  /** As far as it is known. */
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
      // Two sizes of it in one order are one order.
      if (lines.findIndex((other) => other.productId === productId) === place) product.orders += 1;
    }
  }
  return products;
});

/** Who only lacks a cost is told so, since then the cost is all it takes. */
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
    // A little less than if all of them sold alike.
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

/** A product as every analysis names it. */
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
