import { maxOptions } from '@torvi/contracts';
import { newLocalId } from '#core/browser/newLocalId.ts';
import type { ProductFormOption } from './productForm.ts';

export const suggestedOptionNames = [
  'Tamanho',
  'Cor',
  'Numeração',
  'Modelo',
  'Sabor',
  'Voltagem',
] as const;

/** Normalises names and values, to find duplicates. */
const sameText = (text: string) => text.trim().toLowerCase();

/**
 * Adds an option. If an option with that name exists, adds the missing values to it. Null: there are too many options.
 */
export function mergeOption(
  options: readonly ProductFormOption[],
  name: string,
  values: readonly string[] = [],
): ProductFormOption[] | null {
  const namesake = options.find((option) => sameText(option.name) === sameText(name));
  if (namesake) {
    const present = new Set(namesake.values.map(sameText));
    const added = values.filter((value) => !present.has(sameText(value)));
    return options.map((option) =>
      option === namesake ? { ...option, values: [...option.values, ...added] } : option,
    );
  }
  if (options.length >= maxOptions) return null;
  return [...options, { key: newLocalId(), name, values: [...values] }];
}
