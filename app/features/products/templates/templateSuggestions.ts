import type { VariationTemplate } from '@torvi/contracts';

/** Template that is being edited. Absent `id`: the template is new. */
export type TemplateDraft = Omit<VariationTemplate, 'id'> & { id?: string };

export const templateSuggestions: readonly TemplateDraft[] = [
  { name: 'Tamanhos (PP a GG)', values: ['PP', 'P', 'M', 'G', 'GG'] },
  { name: 'Numeração (34 a 44)', values: ['34', '36', '38', '40', '42', '44'] },
  { name: 'Calçados (33 a 40)', values: ['33', '34', '35', '36', '37', '38', '39', '40'] },
  { name: 'Cores básicas', values: ['Preto', 'Branco', 'Rosa', 'Azul', 'Verde'] },
];

/** Returns the suggested templates that the store hasn't saved yet. */
export function suggestionsLeft(saved: readonly VariationTemplate[]): TemplateDraft[] {
  const names = new Set(saved.map(({ name }) => name.toLowerCase()));
  return templateSuggestions.filter(({ name }) => !names.has(name.toLowerCase()));
}
