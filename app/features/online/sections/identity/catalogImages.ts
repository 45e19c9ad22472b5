import { maxImageBytes } from '@torvi/contracts';

export const CATALOG_IMAGE_TYPES = ['image/jpeg', 'image/png', 'image/webp'];

/** Returns why a file can't be used as a logo or banner. Undefined: the file can be used. */
export function checkCatalogImage({ name, type, size }: File): string | undefined {
  if (!CATALOG_IMAGE_TYPES.includes(type)) return `"${name}" não é uma imagem JPG, PNG ou WEBP.`;
  return size > maxImageBytes
    ? `"${name}" é maior que 10 MB. Reduza a imagem e tente de novo.`
    : undefined;
}
