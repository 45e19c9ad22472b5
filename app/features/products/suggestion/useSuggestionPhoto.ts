import type { UploadedImage } from '@torvi/contracts';
import { useRef, useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { deleteUpload } from '../api/uploads.ts';
import { uploadProductImage } from '../photos/uploadProductImage.ts';

export interface SuggestionPhoto {
  file: File;
  preview: string;
  status: 'uploading' | 'ready' | 'error';
  image?: UploadedImage;
  error?: string;
}

/**
 * Uploads the photo for an AI suggestion. If the user replaces or removes a photo during its upload, that upload is
 * deleted.
 */
export function useSuggestionPhoto() {
  const [photo, setPhoto] = useState<SuggestionPhoto | null>(null);
  const current = useRef<SuggestionPhoto | null>(null);

  function show(next: SuggestionPhoto | null) {
    current.current = next;
    setPhoto(next);
  }

  async function send(file: File, preview: string) {
    const isCurrent = () => current.current?.preview === preview;
    show({ file, preview, status: 'uploading' });
    try {
      const image = await uploadProductImage(file);
      if (isCurrent()) show({ file, preview, status: 'ready', image });
      else deleteUpload(image.id);
    } catch (failure) {
      if (isCurrent()) show({ file, preview, status: 'error', error: errorMessage(failure) });
    }
  }

  function remove() {
    if (current.current) URL.revokeObjectURL(current.current.preview);
    if (current.current?.image) deleteUpload(current.current.image.id);
    show(null);
  }

  return {
    photo,
    choose(file: File) {
      remove();
      void send(file, URL.createObjectURL(file));
    },
    retry: () => photo && void send(photo.file, photo.preview),
    remove,
    /**
     * Call this when the product form takes over the uploaded photo: `remove` then no longer deletes it from the
     * server. The photo stays visible until `remove` is called.
     */
    handOver() {
      if (current.current) URL.revokeObjectURL(current.current.preview);
      current.current = null;
    },
  };
}
