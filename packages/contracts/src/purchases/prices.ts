import * as v from 'valibot';
import type { PricingSettings } from '../company/pricingSettings.ts';
import { centsField, idField, optionalIdField } from '../schema/pieces.ts';

/** What the costs of a purchase mean for the sale prices of its products. */
export interface PricePreview {
  settings: PricingSettings;
  /** One for each product or variant that was bought. */
  rows: PricePreviewRow[];
}

export interface PricePreviewRow {
  productId: string;
  variantId: string | null;
  productName: string;
  variantName: string | null;
  code: string;
  thumbUrl: string | null;
  /** Whether a variant sells at a price of its own. */
  priceSource: 'product' | 'variant';
  /** The average cost before the purchase, and with it. */
  previousCostCents: number | null;
  averageCostCents: number | null;
  lastCostCents: number | null;
  currentPriceCents: number;
  promoPriceCents: number | null;
  currentMarginPercent: number | null;
  suggestedPriceCents: number | null;
  suggestedMarginPercent: number | null;
  /** Why there is no suggestion. */
  suggestionMessage: string | null;
  /** The current price. */
  belowCost: boolean;
  /** Until all of it has arrived, the costs are a forecast. */
  status: 'received' | 'expected';
}

export const applyPricesSchema = v.object({
  items: v.pipe(
    v.array(
      v.object({
        productId: idField,
        /** None: the price of the product. */
        variantId: optionalIdField,
        priceCents: v.pipe(centsField, v.minValue(1, 'O preço precisa ser maior que zero')),
      }),
    ),
    v.minLength(1, 'Informe ao menos um preço'),
    v.maxLength(500),
  ),
});
export type ApplyPricesRequest = v.InferInput<typeof applyPricesSchema>;
