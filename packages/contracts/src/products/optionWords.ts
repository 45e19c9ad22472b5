import { countLabel } from '../format/quantities.ts';
import { normalizeSearch } from '../format/text.ts';

/** How one speaks of what shops sell their goods in. */
const words = [
  ['o', 'acabamento', 'acabamentos'],
  ['o', 'aroma', 'aromas'],
  ['a', 'capacidade', 'capacidades'],
  ['o', 'comprimento', 'comprimentos'],
  ['a', 'cor', 'cores'],
  ['a', 'estampa', 'estampas'],
  ['a', 'fragrância', 'fragrâncias'],
  ['a', 'idade', 'idades'],
  ['a', 'largura', 'larguras'],
  ['a', 'letra', 'letras'],
  ['a', 'marca', 'marcas'],
  ['o', 'material', 'materiais'],
  ['a', 'medida', 'medidas'],
  ['o', 'modelo', 'modelos'],
  ['a', 'numeração', 'numerações'],
  ['o', 'número', 'números'],
  ['o', 'peso', 'pesos'],
  ['o', 'sabor', 'sabores'],
  ['o', 'tamanho', 'tamanhos'],
  ['o', 'tecido', 'tecidos'],
  ['o', 'tipo', 'tipos'],
  ['o', 'tom', 'tons'],
  ['a', 'voltagem', 'voltagens'],
  ['o', 'volume', 'volumes'],
] as const;

/** Of an option's name the first word counts, also in the plural: "Cores do tecido" is a "cor". */
const wordOf = (name: string) => {
  const [first] = normalizeSearch(name).split(/[^a-z]/, 1);
  return words.find(([, ...forms]) => forms.some((form) => normalizeSearch(form) === first));
};

/** What to choose: "o sabor", "a cor do tecido". A name that isn't known goes without an article. */
export function optionInSentence(name: string): string {
  const [article, singular] = wordOf(name) ?? [];
  const text = name.trim().toLowerCase();
  return article ? `${article} ${text.replace(/^\p{L}+/u, singular)}` : text;
}

/** "3 sabores", or else "3 opções". */
export function countOptionValues(count: number, name = ''): string {
  const [, singular, plural] = wordOf(name) ?? ['a', 'opção', 'opções'];
  return countLabel(count, singular, plural);
}
