import { countLabel } from '../format/quantities.ts';
import { normalizeSearch } from '../format/text.ts';

type Word = readonly [article: string, singular: string, plural: string];

/** How one speaks of options whose names don't tell it by their last letter. */
const words: readonly Word[] = [
  ['o', 'aroma', 'aromas'],
  ['a', 'capacidade', 'capacidades'],
  ['a', 'coleção', 'coleções'],
  ['a', 'cor', 'cores'],
  ['a', 'idade', 'idades'],
  ['o', 'material', 'materiais'],
  ['a', 'numeração', 'numerações'],
  ['a', 'quantidade', 'quantidades'],
  ['o', 'sabor', 'sabores'],
  ['o', 'tom', 'tons'],
  ['a', 'versão', 'versões'],
  ['a', 'voltagem', 'voltagens'],
  ['o', 'volume', 'volumes'],
];

/** Of an option's name the first word counts, also in the plural: "Cores do tecido" is a "cor". */
function wordOf(name: string): Word | undefined {
  const [first = ''] = name
    .trim()
    .toLowerCase()
    .split(/[^\p{L}]/u, 1);
  const isFirst = (form: string) => normalizeSearch(form) === normalizeSearch(first);
  const known = words.find(([, ...forms]) => forms.some(isFirst));
  const [singular] = /^\p{L}*(?:[^aã]o|[^m]a)(?=s?$)/u.exec(first) ?? [];
  return known ?? (singular ? [singular.slice(-1), singular, `${singular}s`] : undefined);
}

/** What to choose: "o sabor", "a cor do tecido". Where nobody could tell, it goes without an article. */
export function optionInSentence(name: string): string {
  const text = name.trim().toLowerCase();
  const word = wordOf(name);
  return word ? `${word[0]} ${text.replace(/^\p{L}+/u, word[1])}` : text;
}

/** "3 sabores", or else "3 opções". */
export function countOptionValues(count: number, name = ''): string {
  const [, singular, plural] = wordOf(name) ?? ['a', 'opção', 'opções'];
  return countLabel(count, singular, plural);
}
