import { maxPhotos, type UploadedImage } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { newLocalId } from '#core/browser/newLocalId.ts';
import { deleteUpload } from '../api/uploads.ts';
import { tooManyPhotos } from '../form/checkProductForm.ts';
import type { ProductFormImage } from '../form/productForm.ts';
import { uploadProductImage } from './uploadProductImage.ts';

/** The photos of a form. `get` has to know what `set` was given last, also before the next render. */
export interface PhotoList {
  get: () => readonly ProductFormImage[];
  /** Counts as a change of the form. */
  set: (images: ProductFormImage[]) => void;
}

/** What the screen does with the photos of a product. */
export interface PhotoUploader {
  addFiles: (files: readonly File[]) => void;
  /** Puts a photo that is on the server already in first place. */
  addUploaded: (image: UploadedImage) => void;
  remove: (key: string) => void;
  move: (key: string, toIndex: number) => void;
  /** Sends a photo again that did not arrive. */
  retry: (key: string) => void;
  /** The product was saved: its photos stay on the server. */
  commit: () => void;
}

/** Sends photos while the form is being filled in, and leaves none behind that no product has. */
export function photoUploader() {
  let list: PhotoList = { get: () => [], set: () => {} };
  /** Not on the server yet, by the photo's key. */
  const files = new Map<string, File>();
  const previews: string[] = [];
  /** On the server, but of no saved product. */
  const uncommitted = new Set<string>();
  let isOpen = false;
  /** One photo after the other: all at once, none would arrive on a slow line. */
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
      // Removed meanwhile, or the form was left.
      if (!isOpen || !find(key)) return deleteUpload(image.id);
      uncommitted.add(image.id);
      files.delete(key);
      change(key, readyPhoto(image));
    } catch (failure) {
      if (isOpen && find(key)) change(key, { status: 'error', error: errorMessage(failure) });
    }
  }

  /** Forgets a photo that has left the list. */
  function discard({ key, mediaId }: ProductFormImage) {
    files.delete(key);
    // The photos of a saved product are the server's to delete.
    if (mediaId && uncommitted.delete(mediaId)) deleteUpload(mediaId);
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
    /** The photos to look after, in their form's latest state. */
    follow(latest: PhotoList) {
      list = latest;
      isOpen = true;
    },
    /** Takes back what was sent and not saved. */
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

/** Some systems name no type for the photos of phones. */
const isPicture = ({ type, name }: File) =>
  type.startsWith('image/') || /\.(heic|heif|jpe?g|png|webp)$/i.test(name);
