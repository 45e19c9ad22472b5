import type { Product } from '@torvi/contracts';
import { useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { usePageForm } from '#core/form/usePageForm.ts';
import { checkProductForm } from '../../form/checkProductForm.ts';
import { mergeServerChanges, type ProductDraft } from '../../form/mergeServerChanges.ts';
import { productContent } from '../../form/payloads.ts';
import { type ProductFormValues, productToForm } from '../../form/productForm.ts';

type FieldName = keyof ProductFormValues;
export type ProductForm = ReturnType<typeof useProductForm>;

/** Holds the state of the product form. `asked`: fields whose errors show from the start. */
export function useProductForm(
  start: () => ProductDraft,
  { isStored, asked = [] }: { isStored: boolean; asked?: readonly FieldName[] },
) {
  const [{ values, saved }] = useState(start);
  const form = usePageForm(() => values, checkProductForm, {
    saved: () => saved,
    asked,
    isStored,
    contentOf: productContent,
    // Photos that weren't uploaded yet are gone.
    revive({ values, saved }) {
      const images = values.images.filter(({ status }) => status === 'ready');
      return { saved, values: { ...values, images } };
    },
  });
  return {
    ...form,
    /** Merges a newly loaded product into the form. The user's changes stay. */
    follow(product: Product) {
      const draft = form.get();
      if (!deepEqual(productToForm(product), draft.saved))
        form.replace(mergeServerChanges(draft, product));
    },
    /** Resets the form to the saved product, without unsaved changes. */
    restart: (product: Product) => form.restart(productToForm(product)),
  };
}
