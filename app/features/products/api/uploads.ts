import type { UploadedImage } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';

/** The image belongs to nothing until a product is saved with its id. */
export function uploadImage(file: File): Promise<UploadedImage> {
  return api.upload('/uploads/images', file, 'file', { kind: 'product' });
}

/** Takes back an image that no product was saved with. Nobody waits for it, and it may fail. */
export function deleteUpload(mediaId: string) {
  api.del(apiPath`/uploads/${mediaId}`, { silent: true, once: true }).catch(() => {});
}
