import { stripDiacritics } from '@torvi/contracts';

/** Column titles as they are compared: "Preço (R$)" → "preco r". */
export function normalizeHeader(text: string): string {
  return stripDiacritics(text)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
}
