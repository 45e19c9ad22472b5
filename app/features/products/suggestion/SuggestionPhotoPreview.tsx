/*
 * Shows the chosen photo and what can be done with it: an overlay covers it during the upload, a
 * retry button appears after a failure, and it can be removed whenever `onRemove` is given. It
 * keeps no state and reads the stage from `photo.status`.
 */
import { Button, Spinner } from '@torvi/ui';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Trash from '~icons/ph/trash';
import type { SuggestionPhoto } from './useSuggestionPhoto.ts';

interface SuggestionPhotoPreviewProps {
  /**
   * `photo.preview` is an object URL owned by useSuggestionPhoto, which revokes it when the photo
   * is removed or handed over. An image that has already loaded stays visible after that.
   */
  photo: SuggestionPhoto;
  onRetry: () => void;
  /** Undefined: the AI is using the photo, so it can't be removed. */
  onRemove: (() => void) | undefined;
}

export function SuggestionPhotoPreview({ photo, onRetry, onRemove }: SuggestionPhotoPreviewProps) {
  return (
    <div className="flex flex-wrap items-center gap-4">
      <div className="relative size-36 overflow-hidden rounded-2xl bg-surface-2">
        <img src={photo.preview} alt="Foto do produto" className="size-full object-cover" />
        {photo.status === 'uploading' && (
          <div
            role="status"
            data-theme="dark"
            className="absolute inset-0 grid content-center justify-items-center gap-2 bg-scrim text-label"
          >
            <Spinner />
            Enviando...
          </div>
        )}
      </div>
      <div className="grid justify-items-start gap-2">
        {photo.status === 'error' && (
          <Button variant="outline" size="sm" leftIcon={<ArrowClockwise />} onClick={onRetry}>
            Tentar enviar de novo
          </Button>
        )}
        {onRemove && (
          <Button variant="danger-ghost" size="sm" leftIcon={<Trash />} onClick={onRemove}>
            Remover foto
          </Button>
        )}
      </div>
    </div>
  );
}
