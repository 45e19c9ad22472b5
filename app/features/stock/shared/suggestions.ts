import {
  type CoverageStatus,
  countLabel,
  coverageStatuses,
  type StockCoverageItem,
  type StockCoverageParams,
  type StockCoverageReport,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import type { PrefillLine } from '#features/purchases/shared/purchaseDraft.ts';

export const keyOfItem = ({ productId, variantId }: StockCoverageItem) =>
  `${productId}:${variantId ?? ''}`;

export const isSuggested = ({ suggestedQty }: StockCoverageItem) => suggestedQty > 0;

/**
 * Returns the chosen status if the report lacks some items with that status, so that they have to be loaded separately.
 * Undefined: no items are missing, or no status is chosen.
 */
export function truncatedStatus(
  { items, counts }: StockCoverageReport,
  filter: string | undefined,
): CoverageStatus | undefined {
  const chosen = coverageStatuses.find((status) => status === filter);
  const found = items.filter(({ status }) => status === chosen).length;
  return chosen && found < counts[chosen] ? chosen : undefined;
}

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

const daysText = (days: number) => withNonBreakingSpaces(countLabel(days, 'dia', 'dias'));

/** Describes the settings behind purchase suggestions: sales period, lead time and target days. */
export const forecastSettingsText = (
  days: number,
  { leadTimeDays, targetDays }: StockCoverageParams,
) =>
  `Venda dos últimos ${daysText(days)}\u00a0· entrega em ${daysText(leadTimeDays)}\u00a0· estoque para ${daysText(targetDays)}`;

/** Explains how purchase suggestions are calculated. `days`: length of the sales period. */
export const suggestionNote = (days: number) =>
  `Venda média dos últimos ${days} dias, sem contar os dias em que a peça estava esgotada. Contamos pelo menos 7 dias de venda. Se só uma peça foi vendida, contamos os ${days}. A compra sugerida já desconta o estoque e o que o fornecedor ainda vai entregar.`;
