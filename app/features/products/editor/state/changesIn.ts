import { deepEqual } from '#core/browser/deepEqual.ts';
import type { ProductDraft } from '../../form/mergeServerChanges.ts';
import { imagesFingerprint, variantsFingerprint } from '../../form/payloads.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

/** Tells which parts of the form have unsaved changes. */
export function changesIn({ values, saved }: ProductDraft) {
  const variants = variantsFingerprint(values) !== variantsFingerprint(saved);
  const images = imagesFingerprint(values.images) !== imagesFingerprint(saved.images);
  return { variants, images, any: variants || images || !deepEqual(plain(values), plain(saved)) };
}

/**
 * Leaves out the lists, which are compared separately, and the supplier's name, which changes only with `supplierId`.
 */
const plain = ({ options, variants, images, supplierName, ...fields }: ProductFormValues) => fields;
