import { normalizeSearch } from '@torvi/contracts';
import { soundKey, wordsOf } from './similarText.ts';

/**
 * Keys of words that a search may contain although the record doesn't: connectors, titles, and names for kinds of
 * records.
 */
const fillers = new Set(
  [
    'a o as os e de da do das dos em na no nas nos com sem para pra por um uma',
    'dona seu sr sra senhor senhora dr dra cliente fornecedor produto item ltda me eireli',
    'conta boleto guia fatura pagamento cpf cnpj fone tel telefone celular whatsapp zap',
    'pedido venda compra nota nf nfe numero tam tamanho cod codigo ref cor',
  ].flatMap((words) => words.split(' ').map(soundKey)),
);

/** How well a record matches. 0: it has the typed words in another form. 1: some of its words are only similar. */
type Level = 0 | 1;
/** Returns how well a word of a record matches a typed word. Undefined: not at all. */
type Matcher = (found: string) => Level | undefined;

interface TypedWord {
  text: string;
  /** Whether the word may be missing in the record. */
  isFiller: boolean;
  levelOf: Matcher;
}

interface SimilarSearch {
  /** For each typed word, texts of which a column must contain at least one. No other records can match. */
  hints: string[][];
  /** Returns how well a column made with `similarText` matches. Undefined: not at all. */
  levelOf: (column: string) => Level | undefined;
  /** Tells whether a matching column has all words as they were typed, apart from punctuation and forms of numbers. */
  isAsTyped: (column: string) => boolean;
}

interface BestMatches<Row> {
  rows: Row[];
  /** Whether the records have only similar words, not the typed ones. */
  isSimilar: boolean;
}

interface SearchedRecords {
  /**
   * Tells whether any record has a word with this key. If so, the word was typed correctly, and doesn't match words
   * that are only spelled in a similar way.
   */
  isKnown: (key: string) => boolean;
  /** Whether the records are people. Among them, the first name "Bruno" alone also finds "Bruna". */
  arePeople?: boolean | undefined;
}

/** Prepares a search for records that don't have the typed words, but similar ones. */
export function prepareSimilarSearch(typed: string, records: SearchedRecords): SimilarSearch {
  const texts = wordsOf(withMarkedNumbers(typed));
  const isFiller = (text: string) => fillers.has(soundKey(text));
  const areAllFillers = texts.every(isFiller);
  const words = texts.map((text, index): TypedWord => {
    const place = { isFirst: index === 0, isAlone: texts.length === 1 };
    const levelOf = /\d/.test(text) ? numberMatcher(text) : wordMatcher(text, place, records);
    return { text, isFiller: !areAllFillers && isFiller(text), levelOf };
  });
  const hints = words.flatMap((word) => (word.isFiller ? [] : [hintsFor(word.text)]));
  const longHints = hints.filter(({ length }) => length > 0);
  return {
    hints:
      longHints.length > 0 ? longHints : texts.slice(0, 1).map((text) => [` ${soundKey(text)}`]),
    levelOf: (column) => levelFrom(words, keysIn(column)),
    isAsTyped(column) {
      const written = column.slice(column.indexOf('='));
      return words.every(({ text, isFiller }) => isFiller || written.includes(plainNumber(text)));
    },
  };
}

const keysIn = (column: string) => column.slice(0, column.indexOf('=')).trim().split(/ +/);

/** Removes the mark "n" and leading zeros from a number: "n#038" → "#38". Other texts are returned unchanged. */
const plainNumber = (text: string) => text.replace(/^n?(#?)0*(?=\d)/, '$1');

/** Returns the records that match best. `columnOf` returns a text made with `similarText`. */
export function bestMatches<Row>(
  rows: readonly Row[],
  { levelOf, isAsTyped }: SimilarSearch,
  columnOf: (row: Row) => string,
): BestMatches<Row> {
  const found: [Row[], Row[]] = [[], []];
  for (const row of rows) {
    const level = levelOf(columnOf(row));
    if (level !== undefined) found[level].push(row);
  }
  const best = found[0].length > 0 ? found[0] : found[1];
  const asTyped = best.filter((row) => isAsTyped(columnOf(row)));
  return asTyped.length > 0
    ? { rows: asTyped, isSimilar: false }
    : { rows: best, isSimilar: best.length > 0 };
}

/**
 * Marks numbers of records, and joins the parts of phone numbers: "pedido 120" → "#120". "nº 38" → "n#38", which can
 * also be a size.
 */
function withMarkedNumbers(typed: string): string {
  return normalizeSearch(typed)
    .replace(/(#|\b(pedido|venda|compra)s?( n[o.º°]*)?) ?#?(?=\d)/g, ' #')
    .replace(/\b(n[o.]*|num[.ero]*) (?=\d)|\bn[.º°]+ ?(?=\d)/g, ' n#')
    .replace(/\+?\(?\d[\d ()./+-]{6,}\d/g, (run) => {
      const digits = run.replace(/\D/g, '');
      return digits.length >= 8 ? digits : run;
    });
}

/** Returns texts of which one is in every column with a matching word. Empty: the typed word is too short for that. */
function hintsFor(text: string): string[] {
  if (/\d/.test(text)) return [text.replace(/^n?#?0*(?=\d)/, '')];
  const key = soundKey(text);
  const { length } = key;
  if (length < 4 || hasNoVowel(key)) return [];
  const abbreviations = [3, 4].map((end) => ` ${key.slice(0, end)} `);
  // One slip changes only one half, unless it swaps the letters in the middle. Two slips leave one third unchanged.
  const size = Math.floor(length / (maxSlips(key) + 1));
  const parts = [key.slice(0, size), key.slice(size, 2 * size), key.slice(2 * size)];
  if (maxSlips(key) > 1) return [...parts, ...abbreviations];
  const swapped = `${key.slice(0, size - 1)}${key[size]}${key[size - 1]}${key.slice(size + 1)}`;
  return [key.slice(0, size), key.slice(size), swapped, ...abbreviations];
}

/** Numbers must match exactly, except for leading zeros. Phone numbers may lack the area code. */
function numberMatcher(text: string): Matcher {
  const withoutZeros = (word: string) => word.replace(/^(#?)0+(?=\d+$)/, '$1');
  const number = withoutZeros(text.replace(/^n?#/, ''));
  const isOfRecord = text.startsWith('#');
  const isOfRecordOrSize = text.startsWith('n#');
  return (found) => {
    const bare = withoutZeros(found);
    if (bare === `#${number}`) return isOfRecord || isOfRecordOrSize ? 0 : 1;
    if (number.length >= 8 && bare.endsWith(number)) return 0;
    if (bare !== number || isOfRecord) return undefined;
    return isOfRecordOrSize ? 1 : 0;
  };
}

function wordMatcher(
  text: string,
  { isFirst, isAlone }: { isFirst: boolean; isAlone: boolean },
  { isKnown, arePeople = false }: SearchedRecords,
): Matcher {
  const key = soundKey(text);
  const levels = new Map<string, Level | undefined>();
  let isRight: boolean | undefined;

  function compare(found: string): Level | undefined {
    if (asSpoken(found) === asSpoken(key) || `${found}e` === key) return 0;
    if (found.startsWith(key)) return key.length > 3 ? 0 : 1;
    if (!isAlone && (isAbbreviation(found, key) || isAbbreviation(key, found))) return 1;
    if (withoutGender(found) === withoutGender(key)) {
      // The first word names a kind of goods or a person: "cinta" isn't "cinto", and "Mário Lima" isn't "Maria Lima".
      if (!isFirst) return 0;
      if (!isAlone || !arePeople) return undefined;
    } else if (!isSlip(key, found, isAlone)) return undefined;
    isRight ??= isKnown(key);
    return isRight ? undefined : 1;
  }

  return (found) => {
    if (!levels.has(found)) levels.set(found, compare(found));
    return levels.get(found);
  };
}

/** Makes "m" and "n" equal where they sound alike: "moleton" is "moletom". */
const asSpoken = (key: string) => key.replace(/m(?![aeiou])/g, 'n');
const withoutGender = (key: string) => key.replace(/(?<=...)[ao]$/, '');
const hasNoVowel = (key: string) => !/[aeiou]/.test(key);

/** Tells whether a word is short for another one: "conj" for "conjunto", or "jns" for "jeans". */
function isAbbreviation(short: string, word: string): boolean {
  if (short.length < 3 || short.length > 4 || short[0] !== word[0] || fillers.has(short))
    return false;
  if (hasNoVowel(short)) return new RegExp([...short].join('.*')).test(`${word}s`);
  return word.length > short.length + 1 && word.startsWith(short) && /[^aeiou]$/.test(short);
}

const maxSlips = (key: string) => (key.length < 9 ? 1 : 2);

/**
 * Tells whether a typed word can be a slip for another one: a letter is missing, added, swapped with its neighbour, or
 * replaced by one that sounds alike. "cinta" isn't "cinza".
 */
function isSlip(typed: string, meant: string, isAlone: boolean): boolean {
  const { length } = typed;
  const missing = meant.length - length;
  if (length < 4 || Math.abs(missing) > maxSlips(typed)) return false;
  if (length < 7 && typed[0] !== meant[0]) return false;
  // An added letter often makes another word, such as "Marina" and "Maria".
  if (missing < 0 && length < 7) return false;
  // So does a missing letter in a word of four letters, unless the other words match or a vowel is missing: "brno".
  const isOtherWord = length === 4 && isAlone && typed.replace(/[aeiou]/g, '').length < 3;
  if (missing > 0 && isOtherWord) return false;
  return slipsBetween(typed, meant) <= maxSlips(typed);
}

/** Pairs of letters that sound alike in many words. */
const alike = new Set('ei ie ou uo lu ul mn nm sx xs'.split(' '));

/**
 * Counts the letters that must be added, removed, swapped with their neighbour, or replaced. A letter that is replaced
 * by one with another sound counts twice.
 */
function slipsBetween(a: string, b: string): number {
  let beforeLast: number[] = [];
  let last = Array.from({ length: b.length + 1 }, (_, column) => column);
  for (let row = 1; row <= a.length; row++) {
    const next = [row];
    for (let column = 1; column <= b.length; column++) {
      const [from, to] = [a[row - 1], b[column - 1]];
      const isSwapped = from === b[column - 2] && a[row - 2] === to;
      const replaced = from === to ? 0 : alike.has(`${from}${to}`) ? 1 : 2;
      next[column] = Math.min(
        (last[column] ?? 0) + 1,
        (next[column - 1] ?? 0) + 1,
        (last[column - 1] ?? 0) + replaced,
        isSwapped ? (beforeLast[column - 2] ?? 0) + 1 : Number.POSITIVE_INFINITY,
      );
    }
    [beforeLast, last] = [last, next];
  }
  return last[b.length] ?? 0;
}

/**
 * Returns how well a record matches the typed words from position `at` on. Several typed words may be one word in the
 * record, and the other way round: "bem vinda" finds "Bemvinda", and "tshirt" finds "T-shirt".
 */
function levelFrom(
  words: readonly TypedWord[],
  found: readonly string[],
  at = 0,
): Level | undefined {
  const [word, ...others] = words.slice(at);
  if (!word) return 0;
  let level: Level | undefined;
  for (const each of found) {
    if (level === 0) break;
    level = word.levelOf(each) ?? level;
  }
  level ??= isJoined(word, found) ? 0 : word.isFiller ? 1 : undefined;
  const rest = level === undefined ? undefined : levelFrom(words, found, at + 1);
  if (level !== undefined && rest !== undefined) return level || rest;

  let text = word.text;
  for (const [index, other] of others.entries()) {
    text += other.text;
    if (found.includes(soundKey(text))) return levelFrom(words, found, at + index + 2);
  }
  return undefined;
}

/** Tells whether two neighbouring words of a record are the typed word. */
function isJoined({ text }: TypedWord, found: readonly string[]): boolean {
  const joined = joinableKey(soundKey(text));
  return found.some((first, index) => {
    const second = found[index + 1];
    if (!second || fillers.has(second)) return false;
    const isAsLong = Math.abs(first.length + second.length - joined.length) <= 2;
    return isAsLong && joinableKey(first + second) === joined;
  });
}

/** Removes the differences between a first letter and the same letter within a word. */
const joinableKey = (key: string) =>
  key
    .replace(/[kz]/g, 's')
    .replace(/m/g, 'n')
    .replace(/[ps](?=t)/g, '')
    .replace(/(.)\1/g, '$1');
