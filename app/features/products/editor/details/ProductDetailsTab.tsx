/*
 * Lays out the product's data: the fields in one column, photos and catalogue preview above or
 * beside them, and the grid section below at full width. All parts get the same `ctx`, so a price
 * typed in one of them also reaches the preview and the price formation.
 */
import { useIsDesktop } from '@torvi/ui';
import { PhotoStrip } from '../../photos/PhotoStrip.tsx';
import { CatalogPreviewCard } from '../../preview/CatalogPreviewCard.tsx';
import { PriceFormationCard } from '../../pricing/PriceFormationCard.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';
import { GridSection } from './GridSection.tsx';
import { MainFields } from './MainFields.tsx';
import { OptionalFields } from './OptionalFields.tsx';
import { PackageSection } from './PackageSection.tsx';

/** Shows all product data except the stock. On wide screens, the catalogue preview stays visible beside the fields. */
export function ProductDetailsTab({ ctx }: { ctx: ProductFormContext }) {
  'use memo';
  const { form, values, product, readOnly, canViewCost } = ctx;
  // `ShopWindow` is mounted at one of two places: before the fields on small screens, after them
  // on desktop. Crossing that limit unmounts one and mounts the other, so state kept inside it
  // would be lost.
  const isDesktop = useIsDesktop();

  // Price formation reveals the cost, so it needs `canViewCost`. Its `lastCostCents` comes from
  // the saved product and is null for a new one, while the other amounts come from the form and
  // include unsaved typing.
  return (
    <div className="grid grid-cols-1 gap-4 lg:gap-5">
      <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-[minmax(0,1fr)_15rem] lg:gap-5 xl:grid-cols-[minmax(0,1fr)_20rem]">
        {!isDesktop && <ShopWindow ctx={ctx} />}
        <div className="grid grid-cols-1 gap-4">
          <MainFields ctx={ctx} />
          <OptionalFields ctx={ctx} />
          <PackageSection ctx={ctx} />
          {canViewCost && (
            <PriceFormationCard
              costCents={values.costCents}
              lastCostCents={product?.lastCostCents ?? null}
              priceCents={values.priceCents}
              promoPriceCents={values.promoPriceCents}
              disabled={readOnly}
              onUsePrice={(priceCents) => form.set({ priceCents })}
            />
          )}
        </div>
        {isDesktop && <ShopWindow ctx={ctx} isBeside />}
      </div>
      <GridSection ctx={ctx} />
    </div>
  );
}

/** Shows the product's photos and a preview of the product in the catalogue. */
function ShopWindow({ ctx, isBeside = false }: { ctx: ProductFormContext; isBeside?: boolean }) {
  const { values, readOnly, categoryName, uploader, openAddPhoto } = ctx;
  // The order of this list matters: the first image is the cover, and its `url` goes to the
  // preview. With no images, `images[0]?.url` gives undefined.
  const { images } = values;
  // Beside the fields, the photo strip is there even without photos. Above them it appears from
  // the first photo on, and until then photos are added through the preview card. A read-only form
  // gets no `onAddPhoto` and no tip about dragging photos.
  return (
    <div className="grid grid-cols-1 gap-3 lg:sticky lg:top-30">
      <CatalogPreviewCard
        layout={isBeside ? 'vertical' : 'horizontal'}
        name={values.name}
        priceCents={values.priceCents}
        promoPriceCents={values.promoPriceCents}
        categoryName={categoryName}
        imageUrl={images[0]?.url}
        isFeatured={values.isFeatured}
        hiddenInCatalog={!values.showInCatalog}
        photoCount={images.length}
        onAddPhoto={readOnly ? undefined : openAddPhoto}
      />
      {(isBeside || images.length > 0) && (
        <PhotoStrip images={images} uploader={uploader} onAdd={openAddPhoto} disabled={readOnly} />
      )}
      {isBeside && !readOnly && images.length === 0 && (
        <p className="text-caption text-ink-3">
          Dica: arraste fotos do computador para cá. Até 10&nbsp;fotos; a primeira é a capa.
        </p>
      )}
    </div>
  );
}
