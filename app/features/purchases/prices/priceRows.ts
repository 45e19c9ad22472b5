import { groupedBy, type PricePreviewRow } from '@torvi/contracts';

/** Lowest and highest cost of the variants in a row, in cents. */
export interface CostRange {
  lowest: number;
  highest: number;
}

/** Row with a sale price that can be changed, either for a whole product or for one variant. */
export interface PriceRow {
  key: string;
  productId: string;
  variantId: string | null;
  title: string;
  subtitle: string;
  thumbUrl: string | null;
  /** Average cost before the purchase. The next field, `average`, includes the purchase. */
  previous: CostRange | null;
  average: CostRange | null;
  last: CostRange | null;
  currentPrice: number;
  promoPrice: number | null;
  currentMargin: number | null;
  suggested: number | null;
  suggestedMargin: number | null;
  /** Reason why there is no suggested price, or a warning that the promotion price is below cost. */
  message: string | null;
  belowCost: boolean;
  /** True: some of the goods haven't arrived yet, so the cost is a forecast. */
  forecast: boolean;
}

/**
 * Returns one row for each product. If a variant has its own price, the product gets one row for each variant instead.
 */
export function buildPriceRows(preview: readonly PricePreviewRow[]): PriceRow[] {
  const products = groupedBy(preview, ({ productId }) => productId);
  return [...products.values()].flatMap((rows) =>
    rows.every(({ priceSource }) => priceSource === 'product')
      ? rowOfProduct(rows)
      : rows.map(rowOfVariant),
  );
}

function rowOfProduct(rows: readonly PricePreviewRow[]): PriceRow[] {
  const [first] = rows;
  if (!first) return [];
  const names = present(rows.map(({ variantName }) => variantName));
  const margins = present(rows.map(({ currentMarginPercent }) => currentMarginPercent));
  // All variants share one price, so the highest suggestion is used.
  const suggested = rangeOf(rows.map((row) => row.suggestedPriceCents))?.highest ?? null;
  const dearest = rows.find((row) => row.suggestedPriceCents === suggested) ?? first;
  return [
    {
      key: `p:${first.productId}`,
      productId: first.productId,
      variantId: null,
      title: first.productName,
      subtitle: names.length > 0 ? `Todas as variações (${names.join(', ')})` : first.code,
      thumbUrl: first.thumbUrl,
      previous: rangeOf(rows.map((row) => row.previousCostCents)),
      average: rangeOf(rows.map((row) => row.averageCostCents)),
      last: rangeOf(rows.map((row) => row.lastCostCents)),
      currentPrice: first.currentPriceCents,
      promoPrice: first.promoPriceCents,
      currentMargin: margins.length > 0 ? Math.min(...margins) : null,
      suggested,
      suggestedMargin: dearest.suggestedMarginPercent,
      message: dearest.suggestionMessage,
      belowCost: rows.some(({ belowCost }) => belowCost),
      forecast: rows.some(({ status }) => status !== 'received'),
    },
  ];
}

function rowOfVariant(row: PricePreviewRow): PriceRow {
  const facts = present([row.variantName, row.priceSource === 'variant' ? 'preço próprio' : null]);
  return {
    key: `v:${row.productId}:${row.variantId ?? ''}`,
    productId: row.productId,
    variantId: row.variantId,
    title: row.productName,
    subtitle: facts.length > 0 ? facts.join(' · ') : row.code,
    thumbUrl: row.thumbUrl,
    previous: rangeOf([row.previousCostCents]),
    average: rangeOf([row.averageCostCents]),
    last: rangeOf([row.lastCostCents]),
    currentPrice: row.currentPriceCents,
    promoPrice: row.promoPriceCents,
    currentMargin: row.currentMarginPercent,
    suggested: row.suggestedPriceCents,
    suggestedMargin: row.suggestedMarginPercent,
    message: row.suggestionMessage,
    belowCost: row.belowCost,
    forecast: row.status !== 'received',
  };
}

const present = <Value>(values: readonly (Value | null)[]) =>
  values.filter((value): value is Value => value !== null);

function rangeOf(values: readonly (number | null)[]): CostRange | null {
  const known = present(values);
  return known.length > 0 ? { lowest: Math.min(...known), highest: Math.max(...known) } : null;
}
