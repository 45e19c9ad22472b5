import { discountPercentOff, promotionPriceCents } from '@torvi/contracts';
import { Badge, Card, cx, PriceTag } from '@torvi/ui';
import { PreviewPicture } from './PreviewPicture.tsx';

interface CatalogPreviewCardProps {
  /**
   * A name of nothing but spaces counts as empty and shows the muted placeholder.
   */
  name: string;
  priceCents: number;
  promoPriceCents: number | null;
  categoryName: string | null;
  /** URL of the cover photo. Undefined: the product has no photos. */
  imageUrl: string | undefined;
  isFeatured: boolean;
  hiddenInCatalog: boolean;
  /**
   * Appears as a badge on the add button, so it is seen just when there is a cover, `onAddPhoto`
   * is given and the count is above 1.
   */
  photoCount: number;
  /** Absent: photos can't be added here. */
  onAddPhoto?: (() => void) | undefined;
  layout?: 'horizontal' | 'vertical' | undefined;
}

export function CatalogPreviewCard({
  name,
  priceCents,
  promoPriceCents,
  categoryName,
  imageUrl,
  isFeatured,
  hiddenInCatalog,
  photoCount,
  onAddPhoto,
  layout = 'horizontal',
}: CatalogPreviewCardProps) {
  const isVertical = layout === 'vertical';
  // Without a promotion, the percentage is 0, which hides the badge, and the price tag shows
  // `priceCents`. With one, the tag shows the promotion as the price and `priceCents` as the old
  // price.
  const promotion = promotionPriceCents({ priceCents, promoPriceCents });

  return (
    <Card className={cx('flex p-3', isVertical ? 'flex-col gap-3' : 'gap-4')}>
      <PreviewPicture
        imageUrl={imageUrl}
        isFeatured={isFeatured}
        percentOff={promotion ? discountPercentOff(priceCents, promotion) : 0}
        photoCount={photoCount}
        onAddPhoto={onAddPhoto}
        className={isVertical ? 'aspect-square' : 'size-28 shrink-0'}
      />
      <div className={cx('min-w-0', isVertical ? 'px-1 pb-1' : 'grow self-center')}>
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1 font-semibold text-ink-3 text-micro uppercase">
          Prévia no catálogo
          {hiddenInCatalog && <Badge size="sm">oculto</Badge>}
        </p>
        <p
          className={cx(
            'mt-1 line-clamp-2 font-medium wrap-anywhere',
            name.trim() === '' && 'text-ink-3',
          )}
        >
          {name.trim() || 'Nome do produto'}
        </p>
        {categoryName && <p className="cut text-caption text-ink-3">{categoryName}</p>}
        <PriceTag
          size="lg"
          cents={promotion ?? priceCents}
          oldCents={promotion && priceCents}
          className={cx(
            'mt-1 flex flex-wrap items-baseline gap-x-1.5',
            priceCents === 0 && 'text-ink-3',
          )}
        />
      </div>
    </Card>
  );
}
