import * as v from 'valibot';
import type { PricingSettings } from '../company/pricingSettings.ts';
import { centsField, idField, optionalIdField } from '../schema/pieces.ts';

/** Suggested sale prices, based on the costs of a purchase. */
export interface PricePreview {
  settings: PricingSettings;
  /** One row for each product or variant in the purchase. */
  rows: PricePreviewRow[];
}

export interface PricePreviewRow {
  productId: string;
  variantId: string | null;
  productName: string;
  variantName: string | null;
  code: string;
  thumbUrl: string | null;
  /** `variant`: the variant has its own price. `product`: the product's price applies. */
  priceSource: 'product' | 'variant';
  /** Average cost before this purchase. `averageCostCents` includes the purchase. */
  previousCostCents: number | null;
  averageCostCents: number | null;
  lastCostCents: number | null;
  currentPriceCents: number;
  promoPriceCents: number | null;
  currentMarginPercent: number | null;
  suggestedPriceCents: number | null;
  suggestedMarginPercent: number | null;
  /** Reason why there is no suggested price, or a warning that the promotion price is below cost. */
  suggestionMessage: string | null;
  /** True: the current price is lower than the average cost. */
  belowCost: boolean;
  /** `expected`: some of the goods haven't arrived yet, so their costs may still change. */
  status: 'received' | 'expected';
}

export const applyPricesSchema = v.object({
  items: v.pipe(
    v.array(
      v.object({
        productId: idField,
        /** Null: the price is for the product, not for a single variant. */
        variantId: optionalIdField,
        priceCents: v.pipe(centsField, v.minValue(1, 'O preço precisa ser maior que zero')),
      }),
    ),
    v.minLength(1, 'Informe ao menos um preço'),
    v.maxLength(500),
  ),
});
export type ApplyPricesRequest = v.InferInput<typeof applyPricesSchema>;
