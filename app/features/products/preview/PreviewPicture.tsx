import { Badge, cx, IconButton } from '@torvi/ui';
import { useId } from 'react';
import Camera from '~icons/ph/camera';
import ImageSquare from '~icons/ph/image-square';
import Star from '~icons/ph/star-fill';
import { PhotoPicture } from '../photos/PhotoPicture.tsx';

interface PreviewPictureProps {
  imageUrl: string | undefined;
  isFeatured: boolean;
  percentOff: number;
  photoCount: number;
  onAddPhoto: (() => void) | undefined;
  className: string;
}

/** Shows the cover photo with the same badges as in the catalogue. */
export function PreviewPicture({
  imageUrl,
  isFeatured,
  percentOff,
  photoCount,
  onAddPhoto,
  className,
}: PreviewPictureProps) {
  /**
   * Id of the button that adds photos. Both versions of the button share it, so that the focus can return after the
   * first photo was added.
   */
  const addId = useId();
  return (
    <div className={cx('@container relative overflow-hidden rounded-xl bg-surface-2', className)}>
      {imageUrl ? (
        <PhotoPicture url={imageUrl} className="size-full rounded-xl object-cover" />
      ) : (
        <button
          type="button"
          id={addId}
          disabled={!onAddPhoto}
          onClick={onAddPhoto}
          className="grid size-full content-center justify-items-center gap-1.5 rounded-[inherit] border-[1.5px] border-control border-dashed text-ink-2 text-label -outline-offset-4 transition-colors duration-fast enabled:hover:bg-surface-3"
        >
          <ImageSquare aria-hidden="true" className="size-7" />
          Adicionar foto
        </button>
      )}
      {isFeatured && (
        <Badge tone="gold" size="sm" className="absolute top-1.5 left-1.5">
          <Star aria-hidden="true" />
          {/* Small pictures have no room for this word beside the discount. */}
          <span className="@max-[10rem]:sr-only">Destaque</span>
        </Badge>
      )}
      {percentOff > 0 && (
        <Badge tone="danger-solid" size="sm" className="absolute top-1.5 right-1.5">
          -{percentOff}%
        </Badge>
      )}
      {imageUrl && onAddPhoto && (
        <IconButton
          variant="outline"
          id={addId}
          aria-label="Adicionar nova foto"
          onClick={onAddPhoto}
          className="absolute right-1.5 bottom-1.5"
        >
          <Camera aria-hidden="true" />
          {photoCount > 1 && (
            <Badge tone="dark" size="sm" className="absolute -top-1 -right-1 px-1.5">
              {photoCount}
            </Badge>
          )}
        </IconButton>
      )}
    </div>
  );
}
