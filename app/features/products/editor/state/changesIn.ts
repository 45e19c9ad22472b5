import { deepEqual } from '#core/browser/deepEqual.ts';
import type { ProductDraft } from '../../form/mergeServerChanges.ts';
import { imagesFingerprint, variantsFingerprint } from '../../form/payloads.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

/** What in a form still has to be saved. */
export function changesIn({ values, saved }: ProductDraft) {
  const variants = variantsFingerprint(values) !== variantsFingerprint(saved);
  const images = imagesFingerprint(values.images) !== imagesFingerprint(saved.images);
  return { variants, images, any: variants || images || !deepEqual(plain(values), plain(saved)) };
}

/** Without lists that are compared in their own way, and what follows from other fields. */
const plain = ({ options, variants, images, supplierName, ...fields }: ProductFormValues) => fields;
