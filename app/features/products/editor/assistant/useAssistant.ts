/*
 * Connects AI suggestions to the product form and tracks what they have changed. A complete
 * suggestion arrives from outside through apply, while describe requests only a description and
 * writes it when the answer comes. Both read the form through get at the moment they need it,
 * write through set, and record their work in the shared written state. That state lasts until
 * forget resets it.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query';
import { maxCommentLength, type ProductSuggestion, type UploadedImage } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { requestProductSuggestion } from '../../api/assistant.ts';
import { useCategories } from '../../api/categories.ts';
import { productKeys } from '../../api/keys.ts';
import type { PhotoUploader } from '../../photos/photoUploader.ts';
import type { ProductForm } from '../state/useProductForm.ts';
import { type AiField, withSuggestion } from './withSuggestion.ts';

/** Changes that the AI has made to the form since the last save. */
interface Written {
  wasUsed: boolean;
  isNoticeShown: boolean;
  /**
   * Read-only, so updates must build a new set. This also protects the shared nothingWritten
   * constant, which serves as the initial value and as the reset value.
   */
  fields: ReadonlySet<AiField>;
}

const nothingWritten: Written = { wasUsed: false, isNoticeShown: false, fields: new Set() };

/** Id of the toast that offers to restore the previous description. Dismissed when the form is saved. */
export const undoDescriptionToast = 'undo-description';

/** Lets the AI fill in the product form, and remembers until the next save which fields it has written. */
export function useAssistant(
  { get, set }: Pick<ProductForm, 'get' | 'set'>,
  uploader: PhotoUploader,
) {
  const cache = useQueryClient();
  const { data: categories = [] } = useCategories();
  const [written, setWritten] = useState(nothingWritten);
  // Name of a suggested category that matched none of the store's categories, or null when there
  // is nothing to offer.
  const [aiCategory, setAiCategory] = useState<string | null>(null);
  // Refreshes the AI status on failure as well as on success, because onSettled runs in both
  // cases.
  const description = useMutation({
    mutationFn: requestProductSuggestion,
    onSettled: refreshStatus,
  });

  function refreshStatus() {
    void cache.invalidateQueries({ queryKey: productKeys.aiStatus });
  }

  function apply(suggestion: ProductSuggestion, image: UploadedImage | undefined) {
    // Works out all changes first and sets them in one call, based on the form values of this
    // moment.
    const { changes, fields, newCategory } = withSuggestion(get().values, suggestion, categories);
    set(changes);
    if (image) uploader.addUploaded(image);
    setWritten({ wasUsed: true, isNoticeShown: true, fields });
    setAiCategory(newCategory);
    // Needed here because this suggestion didn't come through the mutation above, whose onSettled
    // would otherwise do it.
    refreshStatus();
    toast.success('Cadastro gerado! Revise antes de salvar.');
  }

  function describe() {
    const { name, categoryId, images, description: before } = get().values;
    // Takes the first image that is ready. Images in another state are passed over, even if they
    // come earlier in the list.
    const mediaId = images.find(({ status }) => status === 'ready')?.mediaId;
    const category = categories.find(({ id }) => id === categoryId)?.name;
    // The present text goes along as a hint, cut to maxCommentLength. A blank description gives an
    // empty hint, which is then left out.
    const hint = before.trim().slice(0, maxCommentLength);
    if (!name.trim() && !mediaId) {
      toast.info('Preencha o nome ou adicione uma foto para a IA escrever a descrição.');
      return;
    }

    // Spreading an empty string or undefined adds no keys, so the request only contains the parts
    // that have a value.
    const request = {
      mode: 'description' as const,
      ...(name.trim() && { name: name.trim() }),
      ...(category && { categoryName: category }),
      ...(mediaId && { mediaId }),
      ...(hint && { hint }),
    };
    description.mutate(request, {
      onSuccess({ description: text }) {
        if (!text) {
          toast.error(errorMessage(null));
          return;
        }
        // Reads the description again instead of using the one from before the request. If the
        // user typed while waiting, undo brings back that newer text.
        const { description: replaced } = get().values;
        set({ description: text, aiGenerated: true });
        // Adds to a copy of the fields marked so far, so badges from an earlier suggestion stay.
        // The notice isn't switched on for a description alone.
        setWritten((current) => ({
          ...current,
          wasUsed: true,
          fields: new Set(current.fields).add('description'),
        }));
        // The fixed id lets other code address this toast. Undo is only offered if there was a
        // text to restore.
        toast.success('Descrição criada com IA. Revise o texto.', {
          id: undoDescriptionToast,
          action: replaced
            ? { label: 'Desfazer', onClick: () => set({ description: replaced }) }
            : undefined,
        });
      },
    });
  }

  function hideNotice() {
    setWritten((current) => ({ ...current, isNoticeShown: false }));
  }

  /** Removes the AI marks after a save, because the user has accepted the texts. */
  function forget() {
    setWritten(nothingWritten);
    setAiCategory(null);
  }

  const isDescribing = description.isPending;
  return { written, aiCategory, setAiCategory, apply, describe, isDescribing, hideNotice, forget };
}
