import type { UploadedImage } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';

/** Uploads an image. It belongs to no product until a product is saved with its id. */
export function uploadImage(file: File): Promise<UploadedImage> {
  return api.upload('/uploads/images', file, 'file', { kind: 'product' });
}

/** Deletes an uploaded image that doesn't belong to a saved product. Failures are ignored. */
export function deleteUpload(mediaId: string) {
  api.del(apiPath`/uploads/${mediaId}`, { silent: true, once: true }).catch(() => {});
}
