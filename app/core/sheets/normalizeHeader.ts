import { stripDiacritics } from '@torvi/contracts';

/** Simplifies a column title for comparisons: "Preço (R$)" → "preco r". */
export function normalizeHeader(text: string): string {
  return stripDiacritics(text)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
}
