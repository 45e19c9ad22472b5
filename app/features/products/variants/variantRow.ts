import type { FieldMessages } from '@torvi/contracts';
import type { ProductFormVariant } from '../form/productForm.ts';

/** Data of the product that all rows of the grid need. */
export interface VariantRowSettings {
  /** Price of the product, which applies to variants without their own price. The same holds for the cost. */
  basePriceCents: number;
  baseCostCents: number | null;
  manageStock: boolean;
  unit: string;
  readOnly: boolean;
  canViewCost: boolean;
  /** Opens the sheet for a stock movement of a saved variant. Absent: the user may not move stock. */
  onAdjustStock?: ((variantId: string) => void) | undefined;
}

export interface VariantRowProps extends VariantRowSettings {
  variant: ProductFormVariant;
  /** Stock of the saved variant. Null: the variant isn't saved yet. */
  balance: number | null;
  onChange: (variant: ProductFormVariant) => void;
  skuFault?: string | undefined;
  barcodeFault?: string | undefined;
}

/** Returns the errors in SKU and barcode of the variant at this position. */
export const codeFaults = (errors: FieldMessages | undefined, at: number) => ({
  skuFault: errors?.[`variants.${at}.sku`],
  barcodeFault: errors?.[`variants.${at}.barcode`],
});
