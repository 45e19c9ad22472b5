import type { Product } from '@torvi/contracts';
import type { ProductDraft } from '../form/mergeServerChanges.ts';
import { emptyProductForm, productToForm } from '../form/productForm.ts';

/** Initial values of a new product, passed by the screen that opens the form. */
export interface ProductPrefill {
  name?: string;
  priceCents?: number;
}

export function firstDraft(
  product: Product | undefined,
  prefill: ProductPrefill | undefined,
  manageStock: boolean,
): ProductDraft {
  const saved = product ? productToForm(product) : emptyProductForm({ manageStock });
  // Prefilled values aren't part of `saved`, so they count as unsaved changes.
  return { saved, values: product ? saved : { ...saved, ...prefill } };
}
