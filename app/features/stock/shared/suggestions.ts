import type { StockCoverageItem } from '@torvi/contracts';
import type { PrefillLine } from '#features/purchases/shared/purchaseDraft.ts';

export const keyOfItem = ({ productId, variantId }: StockCoverageItem) =>
  `${productId}:${variantId ?? ''}`;

export const isSuggested = ({ suggestedQty }: StockCoverageItem) => suggestedQty > 0;

/** As a new purchase begins with it. */
export const purchaseLineOf = (item: StockCoverageItem, quantity: number): PrefillLine => ({
  productId: item.productId,
  variantId: item.variantId,
  productName: item.name,
  variantName: item.variantName,
  thumbUrl: item.imageUrl,
  sku: item.sku,
  unit: item.unit,
  quantity,
  unitCostCents: item.unitCostCents,
});
