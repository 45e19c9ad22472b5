import type { Product } from '@torvi/contracts';
import { useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { usePageForm } from '#core/form/usePageForm.ts';
import { checkProductForm } from '../../form/checkProductForm.ts';
import { mergeServerChanges, type ProductDraft } from '../../form/mergeServerChanges.ts';
import { type ProductFormValues, productToForm } from '../../form/productForm.ts';

type FieldName = keyof ProductFormValues;
export type ProductForm = ReturnType<typeof useProductForm>;

/** The form of a product. Faults of the `asked` fields are told from the start. */
export function useProductForm(start: () => ProductDraft, asked: readonly FieldName[] = []) {
  const [{ values, saved }] = useState(start);
  const form = usePageForm(() => values, checkProductForm, {
    saved: () => saved,
    asked,
    // Photos that were uploaded here are gone with the page.
    revive: (draft) => ({ ...draft, values: { ...draft.values, images: draft.saved.images } }),
  });
  return {
    ...form,
    /** The product was read again. Grids are merged row by row. */
    follow(product: Product) {
      const draft = form.get();
      if (!deepEqual(productToForm(product), draft.saved))
        form.replace(mergeServerChanges(draft, product));
    },
    /** The form was saved, and is nothing but the product now. */
    restart: (product: Product) => form.restart(productToForm(product)),
  };
}
