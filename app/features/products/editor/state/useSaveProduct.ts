import type { Product } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import { useCreateProduct, useUpdateProduct } from '../../api/products.ts';
import { checkProductForm } from '../../form/checkProductForm.ts';
import { productCreatePayload, productUpdatePayload } from '../../form/payloads.ts';
import { changesIn } from './changesIn.ts';
import type { ProductForm } from './useProductForm.ts';

interface SaveOptions {
  form: ProductForm;
  /** Saved product. Undefined: the product is new. */
  product: Product | undefined;
  /** Whether the AI has written in the form since the last save. */
  usedAi: boolean;
  onSaved: (product: Product) => void;
  /** Called with the paths of the fields that prevent saving, to show them to the user. */
  onFaults: (paths: string[]) => void;
}

/**
 * Returns a function that saves the form as a new or changed product. The form must not change while `isSaving` is
 * true.
 */
export function useSaveProduct({ form, product, usedAi, onSaved, onFaults }: SaveOptions) {
  const canViewCost = usePermission('products.view_cost');
  const creation = useCreateProduct();
  const update = useUpdateProduct(product?.id ?? '');

  function save() {
    if (!form.checkAll()) {
      const faults = checkProductForm(form.get().values);
      onFaults(Object.keys(faults));
      toast.error(faults['images'] ?? 'Revise os campos destacados.');
    } else if (product) {
      change();
    } else {
      create();
    }
  }

  function create() {
    creation.mutate(productCreatePayload(form.get().values, { canViewCost }), {
      onSuccess: onSaved,
      onError: tell,
    });
  }

  function change() {
    function prepare(stored: Product) {
      // Photos, tags and variants are saved as whole lists, so changes by other users have to be merged in first.
      form.follow(stored);
      const draft = form.get();
      const changes = changesIn(draft);
      return productUpdatePayload(draft.values, {
        canViewCost,
        saved: draft.saved,
        variantsChanged: changes.variants,
        imagesChanged: changes.images,
        usedAi,
      });
    }
    update.mutate(prepare, { onSuccess: onSaved, onError: tell });
  }

  const tell = (failure: Error) => onFaults(form.refuse(failure));

  return { save, isSaving: creation.isPending || update.isPending };
}
