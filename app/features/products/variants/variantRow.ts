import type { FieldMessages } from '@torvi/contracts';
import type { ProductFormVariant } from '../form/productForm.ts';

/** What every row of the grid needs to know of its product. */
export interface VariantRowSettings {
  /** The product's own price and cost, for combinations without one. */
  basePriceCents: number;
  baseCostCents: number | null;
  manageStock: boolean;
  unit: string;
  readOnly: boolean;
  canViewCost: boolean;
  /** Moves the stock of a saved combination. Absent for those who may not. */
  onAdjustStock?: ((variantId: string) => void) | undefined;
}

export interface VariantRowProps extends VariantRowSettings {
  variant: ProductFormVariant;
  /** Null until the combination is saved. */
  balance: number | null;
  onChange: (variant: ProductFormVariant) => void;
  skuFault?: string | undefined;
  barcodeFault?: string | undefined;
}

/** What the form has against the codes of the row at this place. */
export const codeFaults = (errors: FieldMessages | undefined, at: number) => ({
  skuFault: errors?.[`variants.${at}.sku`],
  barcodeFault: errors?.[`variants.${at}.barcode`],
});
