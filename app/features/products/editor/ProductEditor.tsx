/*
 * Page for creating, editing or just viewing a product. One form object feeds both tabs through
 * `context`, and the photo uploads and the AI assistant write into that same form through `get`
 * and `set`. A save starts in `pressSave` and ends in `onSaved`, which leaves the page for a new
 * product and restarts the form for a saved one, or in `onFaults`, which brings the error into
 * view. A single `openSheet` value controls the three sheets, so at most one is open.
 */
import { maxPhotos, type Product } from '@torvi/contracts';
import { toast, useIsDesktop } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { usePersistentState } from '#core/browser/usePersistentState.ts';
import { SaveBar } from '#core/form/SaveBar.tsx';
import { topLevelField } from '#core/form/useForm.ts';
import { leaveWithoutAsking } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCategories } from '../api/categories.ts';
import { tooManyPhotos } from '../form/checkProductForm.ts';
import { optionalFieldNames } from '../form/productForm.ts';
import { AddPhotoSheet } from '../photos/AddPhotoSheet.tsx';
import { useProductPhotoUploads } from '../photos/useProductPhotoUploads.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import { AiAssistButton } from '../suggestion/AiAssistButton.tsx';
import { AiSuggestionSheet } from '../suggestion/AiSuggestionSheet.tsx';
import { useAiState } from '../suggestion/useAiState.ts';
import { AiNotice } from './assistant/AiNotice.tsx';
import { undoDescriptionToast, useAssistant } from './assistant/useAssistant.ts';
import { ProductDetailsTab } from './details/ProductDetailsTab.tsx';
import { firstDraft, type ProductPrefill } from './firstDraft.ts';
import type { ProductFormContext } from './ProductFormContext.ts';
import { ProductMoreMenu } from './ProductMoreMenu.tsx';
import { ProductMovementSheet } from './ProductMovementSheet.tsx';
import { ProductTabs, useProductTab } from './ProductTabs.tsx';
import { saveBarState } from './saveBarState.ts';
import { changesIn } from './state/changesIn.ts';

import { useProductForm } from './state/useProductForm.ts';
import { useSaveProduct } from './state/useSaveProduct.ts';
import { useScrollToFirstError } from './state/useScrollToFirstError.ts';
import { initialStockText } from './stock/balances.ts';
import { ProductStockTab } from './stock/ProductStockTab.tsx';

/**
 * Arguments of the latest `openMovement`. They are kept apart from `openSheet`, so they stay
 * unchanged while the sheet closes.
 */
interface Movement {
  type: ManualMovementKind;
  variantKey?: string | undefined;
}

/** Shows the form of a saved product, or of a new one if `product` is undefined. */
export function ProductEditor({ product }: { product?: Product | undefined }) {
  'use memo';
  const isNew = !product;
  const readOnly = !usePermission('products.manage');
  const canViewCost = usePermission('products.view_cost');
  const canStock = usePermission('stock.manage');
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  const back = useBackTarget(paths.products);
  const { data: categories = [] } = useCategories();
  const aiState = useAiState(!readOnly);
  const [tab, setTab] = useProductTab();
  // Whether a new product starts with stock counting. It is false until a created product sets it,
  // and later drafts start with that product's choice.
  const [countsStock, rememberCountsStock] = usePersistentState(
    'tv.products.manageStockDefault',
    false,
  );
  const [openSheet, setOpenSheet] = useState<'photo' | 'assistant' | 'movement' | null>(null);
  const [movement, setMovement] = useState<Movement>({ type: 'entry' });
  // A counter and not a boolean, because the section must react to a second request after the user
  // has folded it again.
  const [optionalsKey, setOptionalsKey] = useState(0);

  // The page that navigates here may pass first values for a new product. Null if it passed
  // nothing.
  const handedOn: { prefill?: ProductPrefill } | null = useLocation().state;
  const form = useProductForm(() => firstDraft(product, handedOn?.prefill, countsStock), {
    isStored: !isNew,
    // Products created at the point of sale may have no price. The form can't be saved without one, so the error shows
    // from the start.
    asked: product && !readOnly ? ['priceCents'] : [],
  });
  const { values, errors, get, set } = form;
  // An upload can end long after the render that started it, so the images are read through `get`
  // at that moment. The `values` of an old render would bring back photos removed since.
  const uploader = useProductPhotoUploads({
    get: () => get().values.images,
    set: (images) => set({ images }),
  });
  const assistant = useAssistant({ get, set }, uploader);
  const { written, aiCategory, setAiCategory } = assistant;

  // As an effect event, `follow` uses the latest form without being a dependency. The effect thus
  // runs for a new `product` object, not after each keystroke.
  const follow = useEffectEvent(form.follow);
  useEffect(() => {
    if (product) follow(product);
  }, [product]);

  const hasChanges = changesIn(form).any;
  const isUploading = values.images.some(({ status }) => status === 'uploading');
  // A running upload counts as unsaved work even if no field has changed. Without the permission
  // to manage products there is never any.
  const hasUnsavedWork = !readOnly && (hasChanges || isUploading);
  const showFault = useScrollToFirstError(tab === 'cadastro');

  const { save, isSaving } = useSaveProduct({
    form,
    product,
    usedAi: written.wasUsed,
    onSaved(saved) {
      // Comes first in both cases, before the form restarts or the page is left.
      uploader.commit();
      if (isNew) finishCreation(saved);
      else {
        form.restart(saved);
        assistant.forget();
        toast.success('Alterações salvas');
      }
    },
    onFaults(paths) {
      // A failed save without field errors has nothing to scroll to.
      if (paths.length === 0) return;
      // A field in the folded section couldn't be seen, so the section unfolds and the tab changes
      // before the scroll is requested. `topLevelField` reduces a nested path to the name that the
      // list contains.
      if (paths.some((path) => optionalFieldNames.includes(topLevelField(path)))) openOptionals();
      openDetails();
      showFault();
    },
  });

  function finishCreation({ id, name, manageStock }: Product) {
    rememberCountsStock(manageStock);
    // The form isn't restarted here and still holds the user's input, so the navigation skips the
    // question about unsaved work. `replace` keeps the browser's back button from returning to the
    // finished creation form.
    leaveWithoutAsking(() => navigate(paths.products, { replace: true }));
    toast.success(`"${name}" adicionado!`, {
      action: { label: 'Abrir', onClick: () => navigate(paths.product(id)) },
    });
  }

  // Used by callbacks further up. That works because they run after the render, when this constant
  // is set.
  const openOptionals = () => setOptionalsKey((key) => key + 1);
  const openDetails = () => tab === 'estoque' && setTab('cadastro');

  // For a new product, the first press on the stock tab only leads to the details tab. The next
  // press, made there, saves.
  function pressSave() {
    if (isNew && tab === 'estoque') {
      openDetails();
      // The product isn't saved yet. The message only confirms that the form has the initial stock.
      toast(initialStockText(values));
      return;
    }
    // The offer to undo the AI description ends here, so it can't change the form during or after
    // the save.
    toast.dismiss(undoDescriptionToast);
    save();
  }

  function openAddPhoto() {
    // The count is read at the moment of the click, so photos added since the last render are
    // included.
    if (get().values.images.length < maxPhotos) setOpenSheet('photo');
    else toast.error(tooManyPhotos);
  }

  function openMovement(type: ManualMovementKind, variantKey?: string) {
    setMovement({ type, variantKey });
    setOpenSheet('movement');
  }

  // The button lies outside the inert area, so it needs its own block: a suggestion applied during
  // a save would be replaced by the saved product.
  const openAssistant = () => !isSaving && setOpenSheet('assistant');
  // Builds the props of one sheet. With `openSheet` at 'assistant', `sheet('photo')` gives `open:
  // false`, and closing any sheet resets the shared value to null.
  const sheet = (name: typeof openSheet) => ({
    open: openSheet === name,
    onOpenChange: (open: boolean) => setOpenSheet(open ? name : null),
  });

  const context: ProductFormContext = {
    form,
    values,
    isNew,
    product,
    readOnly,
    canViewCost,
    canStock,
    uploader,
    openAddPhoto,
    categoryName: categories.find(({ id }) => id === values.categoryId)?.name ?? null,
    aiFields: written.fields,
    aiCategory,
    setAiCategory,
    describe: {
      run: aiState === 'unavailable' ? openAssistant : assistant.describe,
      pending: assistant.isDescribing,
    },
    openMovement,
    optionalsKey,
  };

  return (
    <PageScaffold
      title={product?.name ?? 'Novo produto'}
      subtitle={readOnly && 'Somente visualização'}
      back={back}
      width="xl"
      actions={
        !readOnly && (
          <>
            <AiAssistButton
              state={aiState}
              compact={!isNew && !isDesktop}
              onClick={openAssistant}
            />
            {product && (
              <ProductMoreMenu
                product={product}
                hasUnsavedWork={hasUnsavedWork}
                disabled={isSaving}
              />
            )}
          </>
        )
      }
      header={<ProductTabs />}
    >
      {/* Disabled while saving, because the saved product then replaces all values in the form. */}
      <div inert={isSaving}>
        {written.isNoticeShown && <AiNotice onClose={assistant.hideNotice} />}
        {tab === 'estoque' ? (
          <ProductStockTab ctx={context} />
        ) : (
          <ProductDetailsTab ctx={context} />
        )}
      </div>

      {!readOnly && (tab === 'cadastro' || isNew || hasUnsavedWork) && (
        <SaveBar
          {...saveBarState({
            tab,
            isNew,
            isComplete: values.name.trim() !== '' && values.priceCents > 0,
            hasChanges,
            hasErrors: Object.keys(errors).length > 0,
            isUploading,
            isDescribing: assistant.isDescribing,
          })}
          unsavedWork={hasUnsavedWork && 'As alterações feitas neste produto serão perdidas.'}
          isSaving={isSaving}
          onSave={pressSave}
          className="[&>div]:max-w-[calc(var(--container-page)-3rem)]"
        />
      )}

      <AddPhotoSheet
        {...sheet('photo')}
        remaining={maxPhotos - values.images.length}
        onFiles={uploader.addFiles}
      />
      <AiSuggestionSheet
        {...sheet('assistant')}
        state={aiState}
        onApply={(suggestion, image) => {
          // After the values are written, the optional section and the details tab open, so the
          // user sees what the AI has filled in.
          assistant.apply(suggestion, image);
          openOptionals();
          openDetails();
        }}
      />
      <ProductMovementSheet {...sheet('movement')} {...movement} product={product} form={form} />
    </PageScaffold>
  );
}
