import { maxPhotos, type UploadedImage } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { newLocalId } from '#core/browser/newLocalId.ts';
import { deleteUpload } from '../api/uploads.ts';
import { tooManyPhotos } from '../form/checkProductForm.ts';
import type { ProductFormImage } from '../form/productForm.ts';
import { uploadProductImage } from './uploadProductImage.ts';

/**
 * Gives access to the photos of a form. `get` must return the list last passed to `set`, even if React hasn't
 * re-rendered yet.
 */
export interface PhotoList {
  get: () => readonly ProductFormImage[];
  /** Replaces the photos. The form then has unsaved changes. */
  set: (images: ProductFormImage[]) => void;
}

export interface PhotoUploader {
  addFiles: (files: readonly File[]) => void;
  /** Adds an already uploaded photo as the cover. */
  addUploaded: (image: UploadedImage) => void;
  remove: (key: string) => void;
  move: (key: string, toIndex: number) => void;
  retry: (key: string) => void;
  /** Call this after the product was saved. Otherwise, its new photos are deleted when the form closes. */
  commit: () => void;
}

/**
 * Uploads photos while the user fills in the form. Photos that aren't saved with a product are deleted from the server.
 */
export function photoUploader() {
  let list: PhotoList = { get: () => [], set: () => {} };
  /** Files that aren't uploaded yet, by the photo's key. */
  const files = new Map<string, File>();
  const previews: string[] = [];
  /** Ids of uploaded photos that don't belong to a saved product. */
  const uncommitted = new Set<string>();
  let isOpen = false;
  /**
   * Queue of uploads. Photos are sent one after another, because on a slow connection parallel uploads would all time
   * out.
   */
  let line = Promise.resolve();

  const find = (key: string) => list.get().find((photo) => photo.key === key);

  function change(key: string, changes: Partial<ProductFormImage>) {
    list.set(list.get().map((photo) => (photo.key === key ? { ...photo, ...changes } : photo)));
  }

  function send(key: string) {
    change(key, { status: 'uploading', error: undefined });
    line = line.then(() => upload(key));
  }

  async function upload(key: string) {
    const file = files.get(key);
    if (!file || !isOpen) return;
    try {
      const image = await uploadProductImage(file);
      // The photo was removed or the form was closed during the upload, so nothing needs the uploaded file.
      if (!isOpen || !find(key)) return deleteUpload(image.id);
      uncommitted.add(image.id);
      files.delete(key);
      change(key, readyPhoto(image));
    } catch (failure) {
      if (isOpen && find(key)) change(key, { status: 'error', error: errorMessage(failure) });
    }
  }

  /** Discards the file and the upload of a photo that was removed from the list. */
  function discard({ key, mediaId, sessionUpload }: ProductFormImage) {
    files.delete(key);
    // Photos of a saved product are deleted by the server when the product is saved without them. `sessionUpload`: the
    // photo may have been uploaded before the browser closed the page and opened it again.
    if (mediaId && (uncommitted.delete(mediaId) || sessionUpload)) deleteUpload(mediaId);
  }

  const uploader: PhotoUploader = {
    addFiles(chosen) {
      const pictures = chosen.filter(isPicture);
      const room = maxPhotos - list.get().length;
      if (pictures.length === 0) {
        toast.error('Escolha arquivos de imagem (JPG, PNG ou WebP).');
        return;
      }
      if (room <= 0) {
        toast.error(tooManyPhotos);
        return;
      }
      if (pictures.length > room) {
        toast.warning(`O limite é de ${maxPhotos} fotos: adicionamos ${room}.`);
      }

      const added = pictures.slice(0, room).map((file): ProductFormImage => {
        const key = newLocalId();
        const url = URL.createObjectURL(file);
        files.set(key, file);
        previews.push(url);
        return { key, mediaId: null, url, status: 'uploading' };
      });
      list.set([...list.get(), ...added]);
      for (const { key } of added) send(key);
    },

    addUploaded(image) {
      const photos = list.get();
      if (photos.some((photo) => photo.mediaId === image.id)) return;
      uncommitted.add(image.id);
      const all = [{ key: newLocalId(), ...readyPhoto(image) }, ...photos];
      list.set(all.slice(0, maxPhotos));
      all.slice(maxPhotos).forEach(discard);
    },

    remove(key) {
      const photo = find(key);
      if (!photo) return;
      list.set(list.get().filter((each) => each !== photo));
      discard(photo);
    },

    move(key, toIndex) {
      const photo = find(key);
      const others = list.get().filter((each) => each !== photo);
      if (!photo || toIndex < 0 || toIndex > others.length) return;
      list.set(others.toSpliced(toIndex, 0, photo));
    },

    retry(key) {
      if (find(key)?.status === 'error') send(key);
    },

    commit: () => uncommitted.clear(),
  };

  return {
    uploader,
    /** Sets the list of photos that the uploader reads and changes. Called again whenever the form changes. */
    follow(latest: PhotoList) {
      list = latest;
      isOpen = true;
    },
    /** Stops uploading when the form closes, and deletes uploaded photos that weren't saved. */
    close() {
      isOpen = false;
      for (const url of previews.splice(0)) URL.revokeObjectURL(url);
      for (const mediaId of uncommitted) deleteUpload(mediaId);
      uncommitted.clear();
    },
  };
}

function readyPhoto({ id, url, thumbUrl }: UploadedImage) {
  return {
    mediaId: id,
    url: thumbUrl || url,
    status: 'ready',
    error: undefined,
    sessionUpload: true,
  } as const;
}

/**
 * Tells whether a file is a photo. Some systems report no type for photos from phones, so the extension counts as well.
 */
const isPicture = ({ type, name }: File) =>
  type.startsWith('image/') || /\.(heic|heif|jpe?g|png|webp)$/i.test(name);
