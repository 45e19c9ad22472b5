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

/** What is compared of names and values that must not come twice. */
const sameText = (text: string) => text.trim().toLowerCase();

/** Adds an option, or its values to the one of that name. Null when there is no room for another. */
export function withOption(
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
