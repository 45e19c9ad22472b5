/*
 * Works out what a purchase does to the cost of its goods, proposes sale prices from that, and
 * stores the prices that are chosen. The preview resolves purchase lines to stored products,
 * groups them by product and then by variant, and builds each row from a cost before the purchase
 * and a cost after all its arrivals. Nothing is stored on that path. Applying prices is separate:
 * it takes product, variant and price from the request, collects changed products in a map, and
 * writes them once all items have passed.
 */
import {
  type ApplyPricesRequest,
  analyzePrice,
  groupedBy,
  type PricePreview,
  type PricePreviewRow,
  type PricingSettings,
  type ProductVariant,
  promotionPriceCents,
  readSettings,
  suggestPrice,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { Db } from '../database/database.ts';
import { thumbUrlOf } from '../media/media.ts';
import { arrivalsOf } from '../products/arrivals.ts';
import { costHistory, costIn, newArrival } from '../products/costs.ts';
import { chargedPricesOf } from '../products/prices.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { itemKey, listPriceCentsOf, nameOf, stockedItem } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import {
  isOpenPurchase,
  landedUnitCostsOf,
  piecesToCome,
  type StoredPurchase,
} from './purchases.ts';
import { goodsOf } from './receivePurchase.ts';

/**
 * A purchase line matched to its stored product. The variant is null only for a product without
 * variants, since other unmatched lines are dropped before one is built.
 */
interface Bought {
  product: StoredProduct;
  variant: ProductVariant | null;
  unitCostCents: number;
  /** Quantity that can still be received. 0: nothing more will come, or the line can't be received as it is. */
  toCome: number;
}

/**
 * Returns the new costs of a purchase's goods, with their current and suggested sale prices. Each product or variant
 * has one row.
 */
export function pricePreview(call: Call, purchase: StoredPurchase): PricePreview {
  const { pricing } = readSettings(currentStore(call).settings);
  // Costs are matched to lines by position, so the loop below must run over the unfiltered items.
  const costs = landedUnitCostsOf(purchase);
  const bought = purchase.items.flatMap((item, index): Bought[] => {
    const product = call.find(products, item.productId);
    const variant = product?.variants.find(({ id }) => id === item.variantId) ?? null;
    if (!product || (product.variants.length > 0 && !variant)) return [];
    // Pieces that will never arrive don't affect the cost, nor do lines whose unit isn't that of the product.
    const canArrive = isOpenPurchase(purchase) && !goodsOf(call.db, item).isBlocked;
    const toCome = canArrive ? Math.max(0, piecesToCome(item)) : 0;
    // A line with nothing received and nothing to come has no effect on the cost, such as an
    // unreceived line of a purchase that is no longer open.
    if (item.receivedQty + toCome === 0) return [];
    const unitCostCents = costs[index] ?? 0;
    return [{ product, variant, unitCostCents, toCome }];
  });
  // The outer grouping is by product because one arrival history serves all its variants. The
  // inner one merges repeated lines of the same goods into one row.
  const rows = [...groupedBy(bought, ({ product }) => product.id).values()].flatMap((goods) => {
    const costsOf = costReader(call.db, purchase, goods);
    return [...groupedBy(goods, itemKey).values()].flatMap((lines) => {
      const [first] = lines;
      return first ? [rowOf(call, first, lines, costsOf(first.variant), pricing)] : [];
    });
  });
  return { settings: pricing, rows };
}

/**
 * Returns a function that tells what a variant cost before the purchase, and what it costs once everything has arrived.
 */
function costReader(db: Db, { id: purchaseId }: StoredPurchase, goods: readonly Bought[]) {
  const [first] = goods;
  const came = first ? arrivalsOf(db, first.product) : [];
  const receipt = { purchaseId, receivedAt: new Date().toISOString() };
  const toCome = goods
    .filter((each) => each.toCome > 0)
    .map(({ product, variant, toCome: quantity, unitCostCents }) =>
      newArrival(product, variant, { quantity, unitCostCents, ...receipt }),
    );
  // The earlier cost ends at this purchase's first arrival. With arrivals A, P, B, where P is this
  // purchase, the cost before covers A alone, while the cost after covers A, P, B and the pieces
  // still to come.
  const begun = came.findIndex((each) => each.purchaseId === purchaseId);
  const variants = first?.product.variants ?? [];
  const before = costHistory({ variants }, begun < 0 ? came : came.slice(0, begun)).at(-1);
  const after = costHistory({ variants }, [...came, ...toCome]).at(-1);
  return (variant: ProductVariant | null) => ({
    previousCostCents: before ? costIn(before, variant?.id ?? null) : null,
    averageCostCents: after ? costIn(after, variant?.id ?? null) : null,
  });
}

/**
 * Several lines can feed one row: the last cost comes from the last line with a positive one, and
 * a single line with pieces to come makes the whole row expected. An unknown average cost counts
 * as 0 in the comparisons, so it doesn't flag a price as below cost.
 */
function rowOf(
  call: Call,
  { product, variant }: Bought,
  lines: readonly Bought[],
  costs: Pick<PricePreviewRow, 'previousCostCents' | 'averageCostCents'>,
  pricing: PricingSettings,
): PricePreviewRow {
  const { averageCostCents } = costs;
  const currentPriceCents = listPriceCentsOf(stockedItem(product, variant));
  // A variant with its own price gets no promotion price here; one without takes that of the
  // product.
  const promoPriceCents = variant?.priceCents == null ? promotionPriceCents(product) : null;
  const marginOf = (priceCents: number) => {
    const margins = analyzePrice(priceCents, averageCostCents, pricing);
    return pricing.marginMode === 'cost'
      ? margins.marginOnCostPercent
      : margins.marginOnSalePercent;
  };
  const { priceCents: suggestedPriceCents, message } = suggestPrice(averageCostCents, pricing);
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    productName: product.name,
    variantName: variant?.name ?? null,
    code: variant?.sku ?? product.code ?? '',
    thumbUrl: thumbUrlOf(call.db, product.mediaIds),
    priceSource: variant && variant.priceCents !== null ? 'variant' : 'product',
    ...costs,
    // A cost of 0 means that the cost is unknown.
    lastCostCents: lines.findLast(({ unitCostCents }) => unitCostCents > 0)?.unitCostCents ?? null,
    currentPriceCents,
    promoPriceCents,
    currentMarginPercent: averageCostCents === null ? null : marginOf(currentPriceCents),
    suggestedPriceCents,
    suggestedMarginPercent: suggestedPriceCents === null ? null : marginOf(suggestedPriceCents),
    suggestionMessage:
      promoPriceCents !== null && promoPriceCents < (averageCostCents ?? 0)
        ? 'A promoção está abaixo do custo.'
        : message,
    belowCost: currentPriceCents < (averageCostCents ?? 0),
    status: lines.every(({ toCome }) => toCome === 0) ? 'received' : 'expected',
  };
}

/** Sets sale prices and returns how many have changed. Ends a promotion that is no longer below the new price. */
export function applyPrices(call: Call, items: ApplyPricesRequest['items']): number {
  let updated = 0;
  const repriced = new Map<string, StoredProduct>();
  for (const { productId, variantId, priceCents } of items) {
    // A product already changed in this request is taken from the map, so a second variant's price
    // builds on the first instead of overwriting it.
    const product = repriced.get(productId) ?? call.find(products, productId);
    const variant = product?.variants.find(({ id }) => id === variantId);
    // Products are written only after the loop, so a refusal here leaves every one of them
    // unwritten.
    if (!product || (variantId && !variant)) {
      throw refuse.missing({ items: 'Um dos produtos não existe mais. Abra a compra de novo.' });
    }
    // This compares the stored price, not the inherited one. A variant with a null price that is
    // given 1000 counts as changed even if its product already costs 1000.
    if (priceCents === (variant ? variant.priceCents : product.priceCents)) continue;
    updated += 1;
    const item = stockedItem(product, variant ?? null);
    const name = nameOf(item);
    const before = { name, priceCents: listPriceCentsOf(item) };
    const of = { name, priceCents };
    log(call, 'product.price_changed', { before, of, sent: of });
    // The former prices are those before this request, even if it changes several variants of a product.
    const formerPrices = repriced.get(productId)?.formerPrices ?? chargedPricesOf(product);
    repriced.set(productId, {
      ...product,
      ...withPrice(product, variant, priceCents),
      formerPrices,
    });
  }
  for (const product of repriced.values()) products.put(call.db, product);
  return updated;
}

/**
 * Returns only the fields that change, to be spread over the product. A variant's new price leaves
 * the promotion as it is.
 */
function withPrice(
  { variants, promoPriceCents }: StoredProduct,
  variant: ProductVariant | undefined,
  priceCents: number,
) {
  if (variant) {
    return {
      variants: variants.map((each) => (each === variant ? { ...each, priceCents } : each)),
    };
  }
  // A promotion of 900 survives a new price of 1000, but is cleared at 900 or less.
  const isStillPromotion = (promoPriceCents ?? 0) < priceCents;
  return { priceCents, promoPriceCents: isStillPromotion ? promoPriceCents : null };
}
