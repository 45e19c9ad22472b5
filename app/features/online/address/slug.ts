import { maxSlugLength, reservedSlugs, stripDiacritics } from '@torvi/contracts';

/** Turns typed text into a slug for a URL: "Café & Cia_Moda" → "cafe-cia-moda". */
export const slugFrom = (typed: string) =>
  stripDiacritics(typed)
    .toLowerCase()
    .replace(/[\s_.]+/g, '-')
    .replace(/[^a-z0-9-]/g, '')
    .replace(/-{2,}/g, '-')
    .slice(0, maxSlugLength);

/** Returns why a slug can't be used, as far as the app can tell without the server. Undefined: no problem found. */
export function slugFault(slug: string): string | undefined {
  if (slug.length < 3) return 'Use pelo menos 3 caracteres.';
  if (/^-|-$/.test(slug)) return 'Não comece nem termine o endereço com hífen.';
  if (reservedSlugs.includes(slug)) {
    return 'Este endereço é reservado pela plataforma. Escolha outro.';
  }
  return undefined;
}

/**
 * Splits a catalogue URL into the parts before and after the slug. Undefined: the URL has no slug, as on a custom
 * domain.
 */
export function aroundSlug(url: string, slug: string): [before: string, after: string] | undefined {
  const place = url.lastIndexOf(slug);
  return place < 0 ? undefined : [url.slice(0, place), url.slice(place + slug.length)];
}
