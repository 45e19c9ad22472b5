import {
  type AnalysisInfo,
  analyzePrice,
  type IntelligencePeriod,
  lineTotalCents,
  type MatrixWaitingReason,
  type ProductMatrix,
  type ProductMatrixClass,
  roundQty,
  roundToDecimals,
  sumOf,
  totalChargesPercent,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import { categories } from '../products/categories.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { costCentsOf, stockedItem } from '../products/stockedItems.ts';
import type { SoldLine, SoldOrder } from '../reports/soldOrders.ts';
import type { Call } from '../server/call.ts';
import { openStore } from '../stores/openStore.ts';
import { companyOf } from '../stores/stores.ts';
import { analysedSales } from './analysedSales.ts';

/** What sold less often than this may have done so by chance. */
export const minOrders = 5;

export interface JudgedProduct {
  product: StoredProduct;
  quantity: number;
  /** Of all pieces that were sold. */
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
  /** All that the shop sells or has sold in these days, and still knows. */
  judged: JudgedProduct[];
  /** Reads how many pieces of each product were sold in as many days before. */
  piecesBefore: () => ReadonlyMap<string | null, number>;
}

export function judgedProducts(call: Call, days: IntelligencePeriod): Judgement {
  const { info, sales, earlier } = analysedSales(call, days);
  const { pricing } = companyOf(openStore(call)).settings;
  const sold = soldProducts(sales);
  const pieces = sumOf([...sold.values()], ({ quantity }) => quantity);
  const measured = products
    .find(call.db, { companyId: call.storeId, isListed: true })
    .filter(({ id, isActive }) => isActive || sold.has(id))
    .map((product) => {
      const { orders, lines, ...found } = sold.get(product.id) ?? notSold;
      const quantity = roundQty(found.quantity);
      const revenueCents = sumOf(lines, (line) => line.revenueCents);
      const costCents = costOfLines(product, lines);
      const earned =
        orders === 0 || costCents === null ? null : analyzePrice(revenueCents, costCents, pricing);
      return {
        product,
        quantity,
        sharePercent: percentage(quantity, pieces),
        orders,
        revenueCents,
        reason: reasonToWait(orders, costCents),
        profitCents: earned?.profitCents ?? null,
        // Whatever was given away lost all that it had cost.
        marginPercent: earned && (earned.marginOnSalePercent ?? -100),
      };
    });

  const eligible = measured.filter(({ reason }) => reason === null);
  const cutoffs = cutoffsOf(eligible.map(({ marginPercent }) => marginPercent ?? 0));
  return {
    info,
    salesCount: sales.length,
    chargesPercent: totalChargesPercent(pricing),
    cutoffs,
    judged: measured.map((each) => ({
      ...each,
      class: each.reason ? null : classOf(each, cutoffs),
    })),
    piecesBefore: () =>
      new Map([...soldProducts(earlier())].map(([id, { quantity }]) => [id, quantity])),
  };
}

/** Fine enough for a shop with thousands of products, and for a class to follow from what is shown. */
const percentage = (part: number, whole: number) =>
  whole > 0 ? roundToDecimals((part * 100) / whole, 4) : 0;

interface SoldProduct {
  quantity: number;
  orders: number;
  lines: SoldLine[];
}

const notSold: SoldProduct = { quantity: 0, orders: 0, lines: [] };

function soldProducts(sales: readonly SoldOrder[]): Map<string | null, SoldProduct> {
  const products = new Map<string | null, SoldProduct>();
  for (const { lines } of sales) {
    for (const [place, line] of lines.entries()) {
      const { productId, quantity } = line;
      const product = products.get(productId) ?? { quantity: 0, orders: 0, lines: [] };
      products.set(productId, product);
      product.quantity += quantity;
      product.lines.push(line);
      // Two sizes of it in one order are one order.
      if (lines.findIndex((other) => other.productId === productId) === place) product.orders += 1;
    }
  }
  return products;
}

/** What had no cost yet when it was sold takes the one it has now. */
function costOfLines(product: StoredProduct, lines: readonly SoldLine[]): number | null {
  let sum = 0;
  for (const { variantId, quantity, costCents } of lines) {
    const variant = product.variants.find(({ id }) => id === variantId) ?? null;
    const present = costCentsOf(stockedItem(product, variant));
    if (costCents === 0 && present === null) return null;
    sum += costCents || lineTotalCents(quantity, present ?? 0);
  }
  return sum;
}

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
  const { id: productId, name, categoryId, mediaIds } = product;
  return {
    productId,
    name,
    imageUrl: media.get(db, mediaIds[0])?.thumbUrl ?? null,
    categoryName: categories.get(db, categoryId)?.name ?? null,
    quantity,
    orders,
    revenueCents,
  };
}
