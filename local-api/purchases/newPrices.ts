import {
  type ApplyPricesRequest,
  analyzePrice,
  type PricePreview,
  type PricePreviewRow,
  type PricingSettings,
  roundHalfUp,
  suggestPrice,
} from '@torvi/contracts';
import { media } from '../media/media.ts';
import { chargedPricesOf } from '../products/prices.ts';
import { products } from '../products/products.ts';
import { costCentsOf, priceCentsOf, shelfKey, stockedItem } from '../products/stockedItems.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import { readSettings } from '../stores/readSettings.ts';
import {
  landedCostsOf,
  piecesToCome,
  type StoredPurchase,
  type StoredPurchaseItem,
} from './purchases.ts';

interface Bought {
  item: StoredPurchaseItem;
  unitCostCents: number;
}

/** What the new costs ask of the sale prices, one row for each thing that was bought. */
export function pricePreview(call: Call, purchase: StoredPurchase): PricePreview {
  const { pricing } = readSettings(openStore(call).settings);
  const landed = landedCostsOf(purchase);
  const lines = new Map<string, Bought[]>();
  purchase.items.forEach((item, index) => {
    if (!item.productId) return;
    const key = shelfKey(item.productId, item.variantId);
    const unitCostCents = landed[index]?.landedUnitCostCents ?? 0;
    lines.set(key, [...(lines.get(key) ?? []), { item, unitCostCents }]);
  });
  const rows = [...lines.values()].flatMap((bought) => rowOf(call, bought, pricing));
  return { settings: pricing, rows };
}

function rowOf(call: Call, bought: readonly Bought[], pricing: PricingSettings): PricePreviewRow[] {
  const { productId, variantId } = bought[0]?.item ?? {};
  const product = call.find(products, productId);
  const variant = product?.variants.find(({ id }) => id === variantId) ?? null;
  if (!product || (product.variants.length > 0 && !variant)) return [];

  const shelf = stockedItem(product, variant);
  const averageCostCents = expectedCost(costCentsOf(shelf), shelf.stock, bought);
  const currentPriceCents = priceCentsOf(shelf);
  const marginOf = (priceCents: number) => {
    const { marginOnSalePercent, marginOnCostPercent } = analyzePrice(
      priceCents,
      averageCostCents,
      pricing,
    );
    return pricing.marginMode === 'cost' ? marginOnCostPercent : marginOnSalePercent;
  };
  const { priceCents: suggestedPriceCents, message } = suggestPrice(averageCostCents, pricing);
  const costBefore = bought.find(({ item }) => item.costBeforeCents !== undefined)?.item;
  return [
    {
      productId: product.id,
      variantId: variant?.id ?? null,
      productName: product.name,
      variantName: variant?.name ?? null,
      code: variant?.sku ?? product.code ?? '',
      thumbUrl: media.get(call.db, product.mediaIds[0])?.thumbUrl ?? null,
      priceSource: variant && variant.priceCents !== null ? 'variant' : 'product',
      previousCostCents: costBefore ? (costBefore.costBeforeCents ?? null) : costCentsOf(shelf),
      averageCostCents,
      lastCostCents: bought.at(-1)?.unitCostCents ?? null,
      currentPriceCents,
      promoPriceCents: variant?.priceCents == null ? product.promoPriceCents : null,
      currentMarginPercent: averageCostCents > 0 ? marginOf(currentPriceCents) : null,
      suggestedPriceCents,
      suggestedMarginPercent: suggestedPriceCents === null ? null : marginOf(suggestedPriceCents),
      suggestionMessage: message,
      belowCost: currentPriceCents < averageCostCents,
      status: bought.every(({ item }) => piecesToCome(item) <= 0) ? 'received' : 'expected',
    },
  ];
}

/** The average once the rest has arrived. */
function expectedCost(costCents: number | null, stock: number, bought: readonly Bought[]): number {
  let held = Math.max(0, stock);
  let cost = costCents ?? 0;
  for (const { item, unitCostCents } of bought) {
    const quantity = piecesToCome(item);
    if (quantity <= 0) continue;
    const isFirst = held === 0 || cost === 0;
    cost = isFirst
      ? unitCostCents
      : roundHalfUp((held * cost + quantity * unitCostCents) / (held + quantity));
    held += quantity;
  }
  return cost;
}

/** Sets sale prices, and returns how many of them are new. A promotion that is none any more ends. */
export function applyPrices(call: Call, items: ApplyPricesRequest['items']): number {
  let updated = 0;
  for (const { productId, variantId, priceCents } of items) {
    const product = call.find(products, productId);
    const variant = product?.variants.find(({ id }) => id === variantId);
    if (!product || (variantId && !variant)) {
      throw refuse.missing({ items: 'Um dos produtos não existe mais. Abra a compra de novo.' });
    }
    if (priceCents === (variant ? variant.priceCents : product.priceCents)) continue;
    updated += 1;
    const formerPrices = chargedPricesOf(product);
    if (variant) {
      const variants = product.variants.map((each) =>
        each === variant ? { ...each, priceCents } : each,
      );
      products.change(call.db, product.id, { variants, formerPrices });
      continue;
    }
    const isStillPromotion = (product.promoPriceCents ?? 0) < priceCents;
    products.change(call.db, product.id, {
      priceCents,
      promoPriceCents: isStillPromotion ? product.promoPriceCents : null,
      formerPrices,
    });
  }
  return updated;
}
