import { normalizeSearch } from '../format/text.ts';
import { bySpelling, fillers, inFull, phrases, wholeWords } from './tradeWords.ts';

/** What a name or a line of an invoice says, in words and numbers that can be compared. */
export interface GoodsText {
  /** In full, as far as the trade's short forms are known. "Sem fio" is one word. */
  words: readonly string[];
  amounts: readonly Amount[];
  /** "p", "gg" and the like, and the one of "Letra A" or "Vitamina C". */
  letters: readonly string[];
  /** What it begins with, where that is as short as "CD" and may stand for other words than it does elsewhere. */
  start?: string;
}

/** "500ml", "12 cores", "34/39" or just "7120". */
export interface Amount {
  value: string;
  unit: string;
}

const units = bySpelling({
  g: 'g gr grs grama gramas',
  kg: 'kg kgs quilo quilos',
  ml: 'ml',
  mgml: 'mgml',
  mcgml: 'mcgml',
  uiml: 'uiml',
  l: 'l lt lts litro litros',
  mm: 'mm',
  cm: 'cm',
  m: 'm mt mts metro metros',
  fio: 'fio fios',
  pol: 'pol polegada polegadas',
  un: 'un und unid unidades pc pcs peca pecas par pares rolos',
  comprimido: 'comprimido comprimidos comp cpr cprs cps caps capsula capsulas drg drageas',
  folha: 'fl fls folha folhas',
  materia: 'mat materia materias',
  cor: 'cor cores',
  lugar: 'lug lugar lugares',
  polo: 'p polo polos',
  volume: 'vol volumes',
  mes: 'mes meses',
  // Of a fuse they are amperes, which is all the same here.
  ano: 'a ano anos',
  mah: 'mah',
  dpi: 'dpi',
  ghz: 'ghz',
  btu: 'btu btus',
});
const unitWords = [...units.keys()].filter((word) => word.length > 1).join('|');

/** What is written with slashes, dots and numbers, one after the other. */
const notations: readonly (readonly [RegExp, string])[] = [
  // How strong a liquid is: "500MG/ML"
  [/(\d ?m?c?g|\d ?ui) ?\/ ?ml\b/g, '$1ml'],
  [/(\d) ?(?:"|''|”)/g, '$1pol '],
  [/\b(letra|inicial|vitamina|vit) ([a-z])\b/g, '$1 =$2'],
  // What it is made of, such as "95% ALG".
  [/\d+ ?% ?(?:acr|alg|ela|la\b|lin|pol|vis)[a-z]*/g, ' '],
  [/(\d),(?=\d)/g, '$1.'],
  [new RegExp(`\\bc\\/ ?(?=\\d+ ?(?:${unitWords})\\b)`, 'g'), ' '],
  [/\bc\/ ?(\d+)\b/g, ' $1un '],
  [/\bc\//g, ' com '],
  [/\bs\//g, ' sem '],
  // "P/M" are two sizes.
  [/\bp\/(?! ?(?:pp?|m|gg?)\b)/g, ' para '],
  [/mm2\b/g, 'mm'],
  [/\bref[. ]*(?=\d)/g, ' '],
  // A reference and its size: "110-38", "5501.36", "2041-M", "2041M", but not "1500G".
  [/(\d{3,})[-/](?=\d\d?\b)/g, '$1 '],
  [/(\d{4,})\.(?=\d\d?\b)/g, '$1 '],
  [/(\d{3,})[-/.]?(?=(?:pp|gg|xg)\b)/g, '$1 '],
  [/(\d{3,})[-/.](?=[pmg]\b)/g, '$1 '],
  [/(\d\d(?!00)\d\d)(?=[pmg]\b)/g, '$1 '],
  [/\b(?:tam|tamanho|t|n|nr|num|no|nº|n°)[. ]*(?=\d)/g, ' '],
  // "20X10CM" are 20 cm, too.
  [/(\d)(?= ?x ?[\d.]+(?: ?x ?[\d.]+)? ?([cm]m)\b)/g, '$1$2'],
  // Of "45X100", the second is no model number.
  [/(?<=\d[a-z]*) ?x ?(\d+(?:\.\d+)?)(?![.\da-wyz])/g, ' $1un'],
  [/(?<=\d[a-z]*) ?x ?(?=\d)/g, ' '],
  // "34/39", "34 AO 39"
  [/(\d)(?: (?:a|ao|ate) | ?[-/] ?)(?=\d)/g, '$1-'],
  [new RegExp(`(\\d) (?=(?:${unitWords})\\b)`, 'g'), '$1'],
  [/\b(\d{1,2}) (?=[mgl]\b)/g, '$1'],
  // A tin: "LT 473"
  [/\blt[. ]*(\d{3})(?![a-z\d.-])/g, '$1ml'],
  [/\bsem +(?=[a-z])/g, 'sem'],
];

const sizeLetters = new Set('pp p m g gg xg xgg eg egg exg rn'.split(' '));

export function readGoods(text: string): GoodsText {
  const plain = [...phrases, ...notations].reduce(
    (written, [pattern, full]) => written.replace(pattern, full),
    normalizeSearch(text),
  );
  const words: string[] = [];
  const amounts: Amount[] = [];
  const letters: string[] = [];
  for (const token of plain.match(
    /=[a-z]|(?<![^ ])-\d+\.\d\d\b|\d[\d.-]*[a-z\d]*|[a-z]+[a-z\d]*/g,
  ) ?? []) {
    const [, name = '', number, kind] = /^([a-z]{2,})(\d+|\d{3,}([a-z]{1,2}))$/.exec(token) ?? [];
    if (token.startsWith('=')) letters.push(token.slice(1));
    else if (number) {
      // "FPS30" and "FPS 30", "SR626" and "SR626SW"
      words.push(inFull(name), ...(kind ? [kind] : []));
      amounts.push({ value: String(Number.parseInt(number, 10)), unit: '' });
    } else if (/\d/.test(token)) {
      const amount = amountOf(token);
      // "120CAPS" are 120 capsules.
      const isWord = amount.unit.length > 2 && !units.has(amount.unit);
      if (isWord) words.push(inFull(amount.unit));
      amounts.push(isWord ? { ...amount, unit: '' } : amount);
    } else if (sizeLetters.has(token)) letters.push(token);
    else if (token.length > 1) words.push(inFull(token));
  }
  // "Caixa térmica", but "BR BONECA"
  const isTelling = (word: string, place: number) =>
    !fillers.has(word) || (place === 0 && word.length > 3);
  const [start] = /^[a-z]{2}(?= )/.exec(plain) ?? [];
  return {
    words: [...new Set(words.filter(isTelling))],
    amounts,
    letters,
    ...(start && { start }),
  };
}

/** One of what a product comes in: "M", "Azul", and also the "A" of a pendant with a letter. */
export const readValue = (value: string): GoodsText =>
  /^[a-z]$/i.test(value)
    ? { words: [], amounts: [], letters: [value.toLowerCase()] }
    : readGoods(value);

function amountOf(token: string): Amount {
  const [, value, unit = ''] = /^(\d[\d.-]*?)\.?([a-z]*)$/.exec(token) ?? [];
  // "A54", "20W50"
  if (!value) return { value: token, unit: '' };
  return {
    value: value.split('-').filter(Boolean).map(Number).join('-'),
    unit: units.get(unit) ?? unit,
  };
}

/** What may stand for any unit: "200F" are sheets or threads, "C/12" is 12 of whatever it is. */
const anyUnits = new Set(['', 'un', 'f']);

/** "25mm" is "25", and "1kg" is "1000g". */
function isSameAmount(one: Amount, other: Amount): boolean {
  if (one.unit === other.unit || [one, other].some(({ unit }) => anyUnits.has(unit))) {
    return one.value === other.value;
  }
  const [a, b] = [inBaseUnit(one), inBaseUnit(other)];
  return a !== null && b !== null && a.unit === b.unit && a.value === b.value;
}

const baseUnits: Readonly<Record<string, readonly [unit: string, factor: number]>> = {
  kg: ['g', 1000],
  g: ['g', 1],
  l: ['ml', 1000],
  ml: ['ml', 1],
  m: ['mm', 1000],
  cm: ['mm', 10],
  mm: ['mm', 1],
};

function inBaseUnit({ value, unit }: Amount) {
  const [base, factor] = baseUnits[unit] ?? [];
  return base && factor ? { unit: base, value: Math.round(Number(value) * factor) } : null;
}

/** What all forms and short forms of a word begin with. */
export const stemOf = (word: string) => word.slice(0, 3);

/** "cam" is short for "camiseta", but "capa" not for "capacete", and "branca" is "branco". */
export function isSameWord(one: string, other: string): boolean {
  if (one === other) return true;
  // As their stems do, but thousands of times a second.
  if (one[0] !== other[0] || one[1] !== other[1] || one[2] !== other[2]) return false;
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  if (short.length < 3 || wholeWords.has(short)) return false;
  const neutral = (word: string) => word.replace(/(?<=..[^s])s$/, '').replace(/(?<=....)[ao]$/, '');
  return neutral(one) === neutral(other) || (long.startsWith(short) && /[^aeiu]$/.test(short));
}

/**
 * Whether "CD" is short for the first of these words, or for the first ones: "FR" is "fralda", "TB" is "tubo", and
 * "CD" is "creme dental".
 */
function wordsMeantBy(start: string, words: readonly string[]): number {
  const [first = '', second = ''] = words;
  const sounds = first[0] + first.slice(1).replace(/^[aeiou]+/, '');
  if (first.startsWith(start) || sounds.startsWith(start)) return 1;
  return start === first.slice(0, 1) + second.slice(0, 1) ? 2 : 0;
}

/** The text with its start in full, where it may be short for what a name begins with. */
export function expandAbbreviatedStart(name: GoodsText, text: GoodsText): GoodsText {
  const { start, words } = text;
  const meant = start && !words.includes(name.words[0] ?? '') ? wordsMeantBy(start, name.words) : 0;
  if (!start || meant === 0) return text;
  const others = words[0] === inFull(start) ? words.slice(1) : words;
  return { ...text, words: [...new Set([...name.words.slice(0, meant), ...others])] };
}

/** What is in the first list and has no match of its own in the second, where those of its own unit come first. */
export function amountsLeft(some: readonly Amount[], others: readonly Amount[]): Amount[] {
  const free = [...others];
  return some.filter((amount) => {
    const hasUnit = amount.unit !== '' && others.some(({ unit }) => unit === amount.unit);
    const place = free.findIndex(
      (other) => (!hasUnit || other.unit === amount.unit) && isSameAmount(amount, other),
    );
    if (place >= 0) free.splice(place, 1);
    return place < 0;
  });
}

/** Whether an amount of a text names a size: "12 un" is not size 12, but "12 anos" is. */
export const isSizeNamed = (size: Amount, { value, unit }: Amount): boolean =>
  size.value === value &&
  (!unit ||
    unit === size.unit ||
    unit === 'pol' ||
    unit === 'ano' ||
    (unit === 'm' && size.unit === 'mes'));

/** Whether both are sizes, such as "38" and "33/34", or models, such as "A54" and "G84", or "127V" and "220V". */
export const areAlike = (one: Amount, other: Amount): boolean =>
  one.unit === other.unit &&
  (one.unit !== '' ||
    [/^\d\d?(-\d\d?)?$/, /^[a-z]\d+$/, /^-/].some((kind) =>
      [one, other].every(({ value }) => kind.test(value)),
    ));
