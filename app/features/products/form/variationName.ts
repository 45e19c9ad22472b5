import { capitalize } from '@torvi/contracts';

/** Returns the name of the option that a template creates: "Tamanhos (PP a GG)" → "Tamanho". */
export function variationNameFromTemplate(name: string): string {
  const [word = ''] = name
    .replace(/\([^)]*\)/g, '')
    .trim()
    .split(/\s+/);
  return capitalize(singularizePt(word)) || name;
}

const endings: readonly [plural: RegExp, singular: string][] = [
  [/[õã]es$/i, 'ão'],
  [/ns$/i, 'm'],
  [/ais$/i, 'al'],
  [/éis$/i, 'el'],
  [/óis$/i, 'ol'],
  [/([rzs])es$/i, '$1'],
  [/(...)s$/i, '$1'],
];

/** Turns a Portuguese plural into its singular: "Cores" → "Cor", "Voltagens" → "Voltagem". */
function singularizePt(word: string): string {
  const plural = word.trim();
  const [ending, singular] = endings.find(([each]) => each.test(plural)) ?? ['', ''];
  return plural.replace(ending, singular);
}
