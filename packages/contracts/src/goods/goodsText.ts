import { normalizeSearch } from '../format/text.ts';
import { withCache } from '../format/withCache.ts';
import { bySpelling, fillers, normalizeWord, phrases, wholeWords } from './tradeWords.ts';

/** Words and numbers of a product name or an invoice line, in a form that can be compared. */
export interface GoodsText {
  /** Words, with known abbreviations written in full. "Sem fio" (wireless) is one word. */
  words: readonly string[];
  amounts: readonly Amount[];
  /** Size letters such as "p" or "gg", and single letters as in "Letra A" or "Vitamina C". */
  letters: readonly string[];
  /**
   * Abbreviation of two letters at the beginning of the text. It can stand for the first words of a product's name,
   * such as "CD" for "creme dental" (toothpaste).
   */
  start?: string;
}

/** Number with its unit: "500ml", "12 cores", "34/39". The unit is empty for a number such as "7120". */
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
  // "A" also stands for the amperes of a fuse. Reading them as years does no harm, because both texts are read in the
  // same way before they are compared.
  ano: 'a ano anos',
  mah: 'mah',
  dpi: 'dpi',
  ghz: 'ghz',
  btu: 'btu btus',
});
const unitWords = [...units.keys()].filter((word) => word.length > 1).join('|');

/** Patterns for numbers, slashes and dots, each with its replacement. They are applied in this order. */
const notations: readonly (readonly [RegExp, string])[] = [
  // Concentration of a liquid: "500MG/ML"
  [/(\d ?m?c?g|\d ?ui) ?\/ ?ml\b/g, '$1ml'],
  [/(\d) ?(?:"|''|”)/g, '$1pol '],
  [/\b(letra|inicial|vitamina|vit) ([a-z])\b/g, '$1 =$2'],
  // Shares of a material, such as "95% ALG", are removed.
  [/\d+ ?% ?(?:acr|alg|ela|la\b|lin|pol|vis)[a-z]*/g, ' '],
  [/(\d),(?=\d)/g, '$1.'],
  [new RegExp(`\\bc\\/ ?(?=\\d+ ?(?:${unitWords})\\b)`, 'g'), ' '],
  [/\bc\/ ?(\d+)\b/g, ' $1un '],
  [/\bc\//g, ' com '],
  [/\bs\//g, ' sem '],
  // "P/" means "para", except in a pair of sizes such as "P/M".
  [/\bp\/(?! ?(?:pp?|m|gg?)\b)/g, ' para '],
  [/mm2\b/g, 'mm'],
  [/\bref[. ]*(?=\d)/g, ' '],
  // The next patterns separate a size from a reference number: "110-38", "5501.36", "2041-M", "2041M", but not "1500G".
  [/(\d{3,})[-/](?=\d\d?\b)/g, '$1 '],
  [/(\d{4,})\.(?=\d\d?\b)/g, '$1 '],
  [/(\d{3,})[-/.]?(?=(?:pp|gg|xg)\b)/g, '$1 '],
  [/(\d{3,})[-/.](?=[pmg]\b)/g, '$1 '],
  [/(\d\d(?!00)\d\d)(?=[pmg]\b)/g, '$1 '],
  [/\b(?:tam|tamanho|t|n|nr|num|no|nº|n°)[. ]*(?=\d)/g, ' '],
  // A unit at the end applies to all numbers before it: "20X10CM" is 20 cm by 10 cm.
  [/(\d)(?= ?x ?[\d.]+(?: ?x ?[\d.]+)? ?([cm]m)\b)/g, '$1$2'],
  // The second number of "45X100" gets the unit "un", so that it isn't read as a model number.
  [/(?<=\d[a-z]*) ?x ?(\d+(?:\.\d+)?)(?![.\da-wyz])/g, ' $1un'],
  [/(?<=\d[a-z]*) ?x ?(?=\d)/g, ' '],
  // Ranges of sizes: "34/39", "34 AO 39"
  [/(\d)(?: (?:a|ao|ate) | ?[-/] ?)(?=\d)/g, '$1-'],
  [new RegExp(`(\\d) (?=(?:${unitWords})\\b)`, 'g'), '$1'],
  [/\b(\d{1,2}) (?=[mgl]\b)/g, '$1'],
  // "LT 473" is a can ("lata") of 473 ml.
  [/\blt[. ]*(\d{3})(?![a-z\d.-])/g, '$1ml'],
  [/\bsem +(?=[a-z])/g, 'sem'],
];

const sizeLetters = new Set('pp p m g gg xg xgg eg egg exg rn'.split(' '));

export const readGoods = withCache((text: string): GoodsText => {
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
      // Separates a word from its number, so that "FPS30" equals "FPS 30", and "SR626SW" contains "SR626".
      words.push(normalizeWord(name), ...(kind ? [kind] : []));
      amounts.push({ value: String(Number.parseInt(number, 10)), unit: '' });
    } else if (/\d/.test(token)) {
      const amount = amountOf(token);
      // Letters after a number are a word if they are no known unit: "38AZUL" is size 38 in blue.
      const isWord = amount.unit.length > 2 && !units.has(amount.unit);
      if (isWord) words.push(normalizeWord(amount.unit));
      amounts.push(isWord ? { ...amount, unit: '' } : amount);
    } else if (sizeLetters.has(token)) letters.push(token);
    else if (token.length > 1) words.push(normalizeWord(token));
  }
  // Words that say little about the goods are left out, such as "BR", a kind of packaging, in "BR BONECA" (doll). A
  // long word at the beginning is kept, because it may name the goods: "Caixa térmica" is a cool box.
  const isTelling = (word: string, place: number) =>
    !fillers.has(word) || (place === 0 && word.length > 3);
  const [start] = /^[a-z]{2}(?= )/.exec(plain) ?? [];
  return {
    words: [...new Set(words.filter(isTelling))],
    amounts,
    letters,
    ...(start && { start }),
  };
});

/**
 * Reads the value of a variant's option, such as "M" or "Azul". A single letter is never read as a word or unit: a
 * pendant may have the letter "A".
 */
export const readValue = (value: string): GoodsText =>
  /^[a-z]$/i.test(value)
    ? { words: [], amounts: [], letters: [value.toLowerCase()] }
    : readGoods(value);

function amountOf(token: string): Amount {
  const [, value, unit = ''] = /^(\d[\d.-]*?)\.?([a-z]*)$/.exec(token) ?? [];
  // Model numbers such as "A54" and oil grades such as "20W50" have no unit.
  if (!value) return { value: token, unit: '' };
  return {
    value: value.split('-').filter(Boolean).map(Number).join('-'),
    unit: units.get(unit) ?? unit,
  };
}

/**
 * Units that match any other unit: "200F" can be sheets ("folhas") or threads ("fios"), and "C/12" is 12 of anything.
 */
const anyUnits = new Set(['', 'un', 'f']);

/** Tells whether two amounts are equal: "25mm" equals "25", and "1kg" equals "1000g". */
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

/** Returns the first three letters. All forms and abbreviations of a word begin with the same three letters. */
export const firstThreeLetters = (word: string) => word.slice(0, 3);

/**
 * Tells whether two words mean the same: "cam" is short for "camiseta", and "branca" is a form of "branco". A word that
 * ends in a vowel other than "o" isn't treated as an abbreviation, so "capa" (cover) and "capacete" (helmet) differ.
 */
export function isSameWord(one: string, other: string): boolean {
  if (one === other) return true;
  // Same result as comparing `firstThreeLetters`, but faster: this function runs thousands of times a second.
  if (one[0] !== other[0] || one[1] !== other[1] || one[2] !== other[2]) return false;
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  if (short.length < 3 || wholeWords.has(short)) return false;
  const neutral = (word: string) => word.replace(/(?<=..[^s])s$/, '').replace(/(?<=....)[ao]$/, '');
  return neutral(one) === neutral(other) || (long.startsWith(short) && /[^aeiu]$/.test(short));
}

/**
 * Returns for how many words at the beginning of `words` an abbreviation of two letters stands. "FR" stands for one
 * word, "fralda"; "CD" stands for two, "creme dental". 0: the abbreviation doesn't fit.
 */
function wordsMeantBy(start: string, words: readonly string[]): number {
  const [first = '', second = ''] = words;
  const sounds = first[0] + first.slice(1).replace(/^[aeiou]+/, '');
  if (first.startsWith(start) || sounds.startsWith(start)) return 1;
  return start === first.slice(0, 1) + second.slice(0, 1) ? 2 : 0;
}

/** Replaces the abbreviation at the beginning of `text` by the first words of `name`, if it can stand for them. */
export function expandAbbreviatedStart(name: GoodsText, text: GoodsText): GoodsText {
  const { start, words } = text;
  const meant = start && !words.includes(name.words[0] ?? '') ? wordsMeantBy(start, name.words) : 0;
  if (!start || meant === 0) return text;
  const others = words[0] === normalizeWord(start) ? words.slice(1) : words;
  return { ...text, words: [...new Set([...name.words.slice(0, meant), ...others])] };
}

/**
 * Returns the amounts of the first list that have no equal in the second. Each amount of the second list can match only
 * one of the first. "12 cm" is compared with "12 un" only if the second list has no amounts in cm.
 */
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

/** Tells whether an amount in a text names a size: "12 anos" names the size 12, but "12 un" doesn't. */
export const amountNamesSize = (size: Amount, { value, unit }: Amount): boolean =>
  size.value === value &&
  (!unit ||
    unit === size.unit ||
    unit === 'pol' ||
    unit === 'ano' ||
    (unit === 'm' && size.unit === 'mes'));

/**
 * Tells whether two amounts are of the same kind: sizes such as "38" and "33/34", models such as "A54" and "G84", or
 * voltages such as "127V" and "220V".
 */
export const isSameKind = (one: Amount, other: Amount): boolean =>
  one.unit === other.unit &&
  (one.unit !== '' ||
    [/^\d\d?(-\d\d?)?$/, /^[a-z]\d+$/, /^-/].some((kind) =>
      [one, other].every(({ value }) => kind.test(value)),
    ));
