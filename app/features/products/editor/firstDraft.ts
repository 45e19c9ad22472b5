import type { Product } from '@torvi/contracts';
import type { ProductDraft } from '../form/mergeServerChanges.ts';
import { emptyProductForm, productToForm } from '../form/productForm.ts';

/** What other screens may hand on to a new product. */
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
  // What was typed elsewhere is unsaved work as well.
  return { saved, values: product ? saved : { ...saved, ...prefill } };
}
