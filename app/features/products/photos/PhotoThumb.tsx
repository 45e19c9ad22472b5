/*
 * Draws one photo as a button, with layers on top that depend on its state: a spinner over a faded
 * picture during the upload, a red veil with an arrow after a failure, and a caption on the cover.
 * The component has no state of its own, so it changes when the parent passes a new `img` or
 * `index`.
 */
import { cx, Spinner } from '@torvi/ui';
import ArrowClockwise from '~icons/ph/arrow-clockwise-bold';
import type { ProductFormImage } from '../form/productForm.ts';
import { PhotoPicture } from './PhotoPicture.tsx';

interface PhotoThumbProps {
  img: ProductFormImage;
  /** Position of the photo, from 0. The first photo is the cover. */
  index: number;
  disabled?: boolean | undefined;
  /**
   * Runs for a press in any upload state. The arrow on a failed photo doesn't send it again by
   * itself.
   */
  onOpen: () => void;
}

export function PhotoThumb({ img, index, disabled, onOpen }: PhotoThumbProps) {
  // The label is built from these flags: a failed photo at index 0 is read out as "Foto 1 (capa),
  // falhou o envio".
  const isCover = index === 0;
  const isUploading = img.status === 'uploading';
  const hasFailed = img.status === 'error';

  return (
    <button
      type="button"
      aria-label={`Foto ${index + 1}${isCover ? ' (capa)' : ''}${hasFailed ? ', falhou o envio' : ''}`}
      aria-busy={isUploading || undefined}
      disabled={disabled}
      onClick={onOpen}
      className={cx(
        'relative block size-18 overflow-hidden rounded-xl transition-[scale] duration-fast active:scale-96 active:duration-press disabled:scale-100 motion-reduce:active:scale-100',
        hasFailed && 'ring-2 ring-danger-solid',
      )}
    >
      <PhotoPicture
        url={img.url}
        className={cx(
          'size-full rounded-xl object-cover transition-opacity duration-base',
          isUploading && 'opacity-40',
        )}
      />
      {isUploading && (
        <span className="absolute inset-0 grid place-items-center">
          <Spinner />
        </span>
      )}
      {hasFailed && (
        <span className="absolute inset-0 grid place-items-center bg-danger-solid/64 text-on-danger">
          <ArrowClockwise aria-hidden="true" className="size-6" />
        </span>
      )}
      {isCover && (
        <span className="absolute inset-x-0 bottom-0 bg-dark/88 text-center text-micro text-on-dark">
          Capa
        </span>
      )}
    </button>
  );
}
