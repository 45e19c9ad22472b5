/*
 * Lays out the photos of a product as thumbnails, followed by an add button while there is room,
 * and takes dropped files as well. Pressing a thumbnail stores the key of its photo, and the sheet
 * at the end gets the photo that this key finds in the current list. The list itself belongs to
 * the parent: dropped files go to the uploader, while the add button just calls `onAdd`.
 */
import { maxPhotos } from '@torvi/contracts';
import { useState } from 'react';
import { useFileDrop } from '#core/browser/useFileDrop.ts';
import ImageSquare from '~icons/ph/image-square';
import type { ProductFormImage } from '../form/productForm.ts';
import { PhotoActionsSheet } from './PhotoActionsSheet.tsx';
import { PhotoThumb } from './PhotoThumb.tsx';
import type { PhotoUploader } from './photoUploader.ts';

interface PhotoStripProps {
  images: readonly ProductFormImage[];
  uploader: PhotoUploader;
  onAdd: () => void;
  disabled?: boolean | undefined;
}

/** Shows the photos of a product in their order. More photos can be dropped here. */
export function PhotoStrip({ images, uploader, onAdd, disabled = false }: PhotoStripProps) {
  // Holds a key and not a position, so the sheet stays on the same photo when that photo is moved.
  const [openKey, setOpenKey] = useState<string | null>(null);
  const [isOver, dropHandlers] = useFileDrop(uploader.addFiles, disabled);
  // This is -1 when no sheet is open or the open photo has left the list. `images[-1]` is
  // undefined, so the sheet then gets no photo.
  const openIndex = images.findIndex((photo) => photo.key === openKey);
  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (disabled && images.length === 0) return null;

  return (
    <div {...dropHandlers} className="relative">
      <ul aria-label="Fotos do produto" className="flex flex-wrap gap-2">
        {images.map((photo, index) => (
          <li key={photo.key}>
            <PhotoThumb
              img={photo}
              index={index}
              disabled={disabled}
              onOpen={() => setOpenKey(photo.key)}
            />
          </li>
        ))}
        {!disabled && images.length < maxPhotos && (
          <li>
            <button
              type="button"
              aria-label={`Adicionar foto, ${images.length} de ${maxPhotos}`}
              onClick={onAdd}
              className="grid size-18 content-center justify-items-center gap-0.5 rounded-xl border-[1.5px] border-control border-dashed text-caption text-ink-2 tabular-nums transition-colors duration-fast hover:bg-surface-2"
            >
              <ImageSquare aria-hidden="true" className="size-6" />
              {images.length}/{maxPhotos}
            </button>
          </li>
        )}
      </ul>
      {isOver && (
        <div className="pointer-events-none absolute -inset-2 grid place-items-center rounded-2xl bg-primary-soft/92 font-semibold text-label text-primary-strong inset-ring-2 inset-ring-primary">
          Solte as fotos aqui
        </div>
      )}
      <PhotoActionsSheet
        img={images[openIndex]}
        index={openIndex}
        total={images.length}
        uploader={uploader}
        onClose={() => setOpenKey(null)}
      />
    </div>
  );
}
