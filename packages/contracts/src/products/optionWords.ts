import { countLabel } from '../format/quantities.ts';
import { joinList, normalizeSearch } from '../format/text.ts';

type Word = readonly [article: string, singular: string, plural: string];

/** Option names with article, singular and plural. Only for names that the rule in `wordOf` would get wrong. */
const words: readonly Word[] = [
  ['o', 'aroma', 'aromas'],
  ['a', 'capacidade', 'capacidades'],
  ['a', 'coleção', 'coleções'],
  ['a', 'cor', 'cores'],
  ['o', 'dia', 'dias'],
  ['a', 'foto', 'fotos'],
  ['a', 'idade', 'idades'],
  ['o', 'mapa', 'mapas'],
  ['o', 'material', 'materiais'],
  ['a', 'moto', 'motos'],
  ['a', 'numeração', 'numerações'],
  ['a', 'quantidade', 'quantidades'],
  ['o', 'sabor', 'sabores'],
  ['o', 'tom', 'tons'],
  ['a', 'turma', 'turmas'],
  ['a', 'variação', 'variações'],
  ['a', 'versão', 'versões'],
  ['a', 'voltagem', 'voltagens'],
  ['o', 'volume', 'volumes'],
];

/**
 * Returns article, singular and plural for the first word of an option's name: "Cores do tecido" gives "cor".
 * Undefined: the word is unknown.
 */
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

/**
 * Builds the request to choose values: "Escolha a cor do tecido e o sabor". If the article of a name is unknown, the
 * text is "Escolha: Cor e Tam."
 */
export function askToChoose(...names: readonly string[]): string {
  const inSentence = names.flatMap((name) => {
    const [article, singular = ''] = wordOf(name) ?? [];
    const text = name.trim().toLowerCase();
    return article ? `${article} ${text.replace(/^\p{L}+/u, singular)}` : [];
  });
  return inSentence.length === names.length
    ? `Escolha ${joinList(inSentence)}`
    : `Escolha: ${joinList(names.map((name) => name.trim()))}`;
}

/** Formats the number of values: "3 sabores". With an unknown option name: "3 opções". */
export function countOptionValues(count: number, name = ''): string {
  const [, singular, plural] = wordOf(name) ?? ['a', 'opção', 'opções'];
  return countLabel(count, singular, plural);
}
