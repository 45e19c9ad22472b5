/*
 * Shows one photo of a product in a sheet, with actions to retry its upload, move it, make it the
 * cover or remove it. The caller opens the sheet by passing a photo and closes it by passing
 * undefined. The outer component remembers what to display, and the inner one turns each tap into
 * a call to the uploader followed by closing.
 */
import { ListGroup, ListItem, Sheet } from '@torvi/ui';
import { useState } from 'react';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import ArrowLeft from '~icons/ph/arrow-left';
import ArrowRight from '~icons/ph/arrow-right';
import ImageSquare from '~icons/ph/image-square';
import Trash from '~icons/ph/trash';
import type { ProductFormImage } from '../form/productForm.ts';
import { PhotoPicture } from './PhotoPicture.tsx';
import type { PhotoUploader } from './photoUploader.ts';

interface PhotoActionsSheetProps {
  /** Photo to change. Undefined: the sheet is closed. */
  img: ProductFormImage | undefined;
  /**
   * Counted from 0; the title adds 1, so index 0 of 4 photos reads "Foto 1 de 4".
   */
  index: number;
  total: number;
  uploader: PhotoUploader;
  onClose: () => void;
}

export function PhotoActionsSheet({
  img,
  index,
  total,
  uploader,
  onClose,
}: PhotoActionsSheetProps) {
  // Remembers the last photo, which stays visible while the sheet closes.
  const [last, setLast] = useState({ img, index, total });
  // Updates the state during rendering, so React renders again with the new photo before anything
  // outdated is shown. The comparison is needed to end this: without it, each render would set the
  // state again. When `img` is undefined, the remembered photo is kept.
  if (img && (img !== last.img || index !== last.index || total !== last.total)) {
    setLast({ img, index, total });
  }
  const photo = last.img;

  // `open` follows the prop, but title and content follow the remembered photo, so they don't go
  // blank during closing.
  return (
    <Sheet
      open={img !== undefined}
      onOpenChange={onClose}
      size="sm"
      title={photo ? `Foto ${last.index + 1} de ${last.total}` : 'Foto'}
    >
      {photo && <PhotoActions photo={photo} {...last} uploader={uploader} onDone={onClose} />}
    </Sheet>
  );
}

interface PhotoActionsProps {
  photo: ProductFormImage;
  index: number;
  total: number;
  uploader: PhotoUploader;
  onDone: () => void;
}

function PhotoActions({ photo, index, total, uploader, onDone }: PhotoActionsProps) {
  const { key, url, status, error } = photo;
  const isFirst = index === 0;
  const hasFailed = status === 'error';
  // Wraps an action in a click handler that runs it and then closes the sheet, without waiting for
  // an upload to finish.
  const act = (action: () => void) => () => {
    action();
    onDone();
  };

  // Position 0 is the cover, so "Usar como capa" moves the photo there. The other moves go one
  // step: from index 2 of 4 to 1 or 3. They are disabled at the ends, which keeps the target
  // between 0 and `total - 1`. A failed photo also gets a message, with a general text if `error`
  // is empty, and can be sent again.
  return (
    <div className="grid gap-4">
      <PhotoPicture
        url={url}
        className="mx-auto aspect-square w-full max-w-64 rounded-2xl object-contain"
      />
      {hasFailed && (
        <p className="text-center text-danger text-label">
          {error || 'Não foi possível enviar esta foto.'}
        </p>
      )}
      <ListGroup inset>
        {hasFailed && (
          <ListItem
            leading={<ArrowClockwise />}
            title="Tentar enviar de novo"
            chevron={false}
            onClick={act(() => uploader.retry(key))}
          />
        )}
        <ListItem
          leading={<ImageSquare />}
          title="Usar como capa"
          chevron={false}
          disabled={isFirst}
          onClick={act(() => uploader.move(key, 0))}
        />
        <ListItem
          leading={<ArrowLeft />}
          title="Mover para a esquerda"
          chevron={false}
          disabled={isFirst}
          onClick={act(() => uploader.move(key, index - 1))}
        />
        <ListItem
          leading={<ArrowRight />}
          title="Mover para a direita"
          chevron={false}
          disabled={index === total - 1}
          onClick={act(() => uploader.move(key, index + 1))}
        />
        <ListItem
          leading={<Trash />}
          title="Remover foto"
          chevron={false}
          danger
          onClick={act(() => uploader.remove(key))}
        />
      </ListGroup>
    </div>
  );
}
