import { isSizeValue } from './sizes.ts';

/** "Preto / M" as "Preto · M"; a lone size says what it is: "Tam. M". */
export function variantDisplayName(name: string | null | undefined): string | undefined {
  const parts = variantParts(name ?? '');
  const [only = ''] = parts;
  if (parts.length === 1 && isSizeValue(only) && only.length <= 4) return `Tam. ${only}`;
  return parts.join(' · ') || undefined;
}

/** A variant is named after its values: "Preto / M". */
export function variantParts(name: string): string[] {
  return name
    .split('/')
    .map((part) => part.trim())
    .filter(Boolean);
}
