import { useQueryClient } from '@tanstack/react-query';
import type { Product } from '@torvi/contracts';
import { toast, useConfirm } from '@torvi/ui';
import { useRef } from 'react';
import { errorMessage, isRefusal } from '#core/api/errors.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { fetchProduct, findTwin, useCreateProduct, useUpdateProduct } from '../../api/products.ts';
import { checkProductForm } from '../../form/checkProductForm.ts';
import { productCreatePayload, productUpdatePayload } from '../../form/payloads.ts';
import { changesIn } from './changesIn.ts';
import type { ProductForm } from './useProductForm.ts';

interface SaveOptions {
  form: ProductForm;
  /** Absent for a new one. */
  product: Product | undefined;
  /** The AI has written in the form since the last save. */
  usedAi: boolean;
  onSaved: (product: Product) => void;
  /** Shows the fields that keep the form from being saved, by their paths. */
  onFaults: (paths: string[]) => void;
}

/** Creates or changes the product of a form. While `isSaving`, the form must stay as it is. */
export function useSaveProduct({ form, product, usedAi, onSaved, onFaults }: SaveOptions) {
  const cache = useQueryClient();
  const confirm = useConfirm();
  const canViewCost = usePermission('products.view_cost');
  const creation = useCreateProduct({ silent: true });
  const update = useUpdateProduct(product?.id ?? '');
  /** An earlier creation went unanswered, and may have come to something. */
  const mayExist = useRef(false);

  function save() {
    if (!form.isSound()) {
      const faults = checkProductForm(form.get().values);
      onFaults(Object.keys(faults));
      toast.error(faults['images'] ?? 'Revise os campos destacados.');
    } else if (product) {
      change(product);
    } else {
      void create();
    }
  }

  async function create() {
    if (mayExist.current && !(await isWantedAgain())) return;
    creation.mutate(productCreatePayload(form.get().values, { canViewCost }), {
      onSuccess: onSaved,
      onError(failure) {
        mayExist.current ||= !isRefusal(failure);
        tell(failure);
      },
    });
  }

  /** A second product of the same goods would bring their stock a second time. */
  async function isWantedAgain() {
    const { name, priceCents } = form.get().values;
    const twin = await findTwin({ name: name.trim(), priceCents }).catch(() => undefined);
    if (!twin) return true;
    return confirm({
      title: `"${twin.name}" já está na lista`,
      description: 'O envio anterior deu certo, mas a resposta se perdeu. Quer mesmo criar outro?',
      confirmLabel: 'Criar outro',
      cancelLabel: 'Não criar',
    });
  }

  function change({ id }: Product) {
    async function prepare() {
      // All fields are sent: what others have changed meanwhile must be among them.
      form.follow(await fetchProduct(cache, id));
      const draft = form.get();
      const changes = changesIn(draft);
      return productUpdatePayload(draft.values, {
        canViewCost,
        manageStock: draft.saved.manageStock,
        variantsChanged: changes.variants,
        imagesChanged: changes.images,
        usedAi,
      });
    }
    update.mutate(prepare, { onSuccess: onSaved, onError: tell });
  }

  function tell(failure: Error) {
    onFaults(form.refuse(failure));
    toast.error(errorMessage(failure));
  }

  return { save, isSaving: creation.isPending || update.isPending };
}
