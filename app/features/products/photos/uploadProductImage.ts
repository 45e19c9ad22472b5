import type { UploadedImage } from '@torvi/contracts';
import { uploadImage } from '../api/uploads.ts';
import { downscaleProductImage } from './downscaleProductImage.ts';

/** Scales a photo down and uploads it. Throws errors with a message for the user. */
export async function uploadProductImage(file: File): Promise<UploadedImage> {
  if (!file.type.startsWith('image/')) {
    throw new Error('Escolha um arquivo de imagem (JPG, PNG ou WebP).');
  }
  return uploadImage(await downscaleProductImage(file));
}
