import { maxSlugLength, reservedSlugs, stripDiacritics } from '@torvi/contracts';

/** What is typed, as an address can be: "Café & Cia_Moda" → "cafe-cia-moda". */
export const slugFrom = (typed: string) =>
  stripDiacritics(typed)
    .toLowerCase()
    .replace(/[\s_.]+/g, '-')
    .replace(/[^a-z0-9-]/g, '')
    .replace(/-{2,}/g, '-')
    .slice(0, maxSlugLength);

/** What keeps a store from having an address, as far as that is known without the server. */
export function slugFault(slug: string): string | undefined {
  if (slug.length < 3) return 'Use pelo menos 3 caracteres.';
  if (/^-|-$/.test(slug)) return 'Não comece nem termine o endereço com hífen.';
  if (reservedSlugs.includes(slug)) {
    return 'Este endereço é reservado pela plataforma. Escolha outro.';
  }
  return undefined;
}

/** What stands before and after the store's own part of a link; nothing on a domain without one. */
export function aroundSlug(url: string, slug: string): [before: string, after: string] | undefined {
  const place = url.lastIndexOf(slug);
  return place < 0 ? undefined : [url.slice(0, place), url.slice(place + slug.length)];
}
