import { slugify } from '@torvi/contracts';

/** Returns a new id for an item in the store's settings: "Zona Sul" → "zona-sul-3k9f". */
export function newLocalSlug(name: string, otherwise: string, maxLength = 30): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  const suffix = (random % 36 ** 4).toString(36).padStart(4, '0');
  return `${slugify(name, maxLength) || otherwise}-${suffix}`;
}
