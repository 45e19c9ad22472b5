import { normalizeSearch, soundKey } from '@torvi/contracts';
import { wordsOf } from './similarText.ts';
import { checkTimeLimit } from './timeLimit.ts';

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

/** Tells whether a word of a record is what the user meant. Called by `some`, with the words of the whole record. */
type Matcher = (found: string, index: number, all: readonly string[]) => boolean;

interface SimilarSearch {
  /** For each longer typed word, texts of which a column must contain at least one. No other records can match. */
  hints: string[][];
  /** Tells whether a column made with `similarText` has all typed words, or similar ones. */
  matches: (column: string) => boolean;
  /** Tells whether a matching column has all words as they were typed, apart from punctuation and forms of numbers. */
  isAsTyped: (column: string) => boolean;
}

/**
 * Prepares a search for records that don't have the typed words, but similar ones. `isKnown` tells whether any record
 * has a word with this key. If so, the word was typed correctly, and doesn't match words with another spelling.
 */
export function prepareSimilarSearch(
  typed: string,
  isKnown: (key: string) => boolean,
): SimilarSearch {
  const all = wordsOf(withMarkedNumbers(typed));
  const withoutFillers = all.filter((word) => !fillers.has(soundKey(word)));
  const words = withoutFillers.length > 0 ? withoutFillers : all;

  const matchers = words.map((word, index): Matcher[] => {
    const place = { isFirst: index === 0, isAlone: words.length === 1 };
    const joined = [2, 3].map((size) => soundKey(words.slice(index, index + size).join('')));
    return [
      /\d/.test(word) ? numberMatcher(word) : wordMatcher(soundKey(word), place, isKnown),
      ...joined.map((key) => (found: string) => found === key),
    ];
  });
  return {
    hints: words.map(hintsFor).filter(({ length }) => length > 0),
    matches(column) {
      checkTimeLimit();
      return hasAllWords(column.slice(0, column.indexOf('=')).trim().split(' '), matchers);
    },
    isAsTyped(column) {
      const written = column.slice(column.indexOf('='));
      return words.every((word) => written.includes(plainNumber(word)));
    },
  };
}

/**
 * Tells whether a record has all typed words. Up to three typed words may be one word of the record: "bem vinda" finds
 * "Bemvinda". So each typed word has three matchers: for the word alone, with the next one, and with the next two.
 */
export function hasAllWords(
  found: readonly string[],
  matchers: readonly (readonly Matcher[])[],
): boolean {
  // Goes from the last typed word to the first. `hasRest[n]` tells whether the record has all typed words after the
  // current one and the next `n`.
  let hasRest = [true, false, false];
  for (const each of matchers.toReversed()) {
    const hasAll = each.some((matcher, index) => hasRest[index] && found.some(matcher));
    hasRest = [hasAll, ...hasRest.slice(0, 2)];
  }
  return matchers.length > 0 && hasRest[0] === true;
}

/** Returns the matching rows. If some of them have the words as they were typed, returns only these. */
export function similarRows<Row>(
  rows: readonly Row[],
  { matches, isAsTyped }: SimilarSearch,
  columnOf: (row: Row) => string,
): { rows: Row[]; isSimilar: boolean } {
  const found = rows.filter((row) => matches(columnOf(row)));
  const asTyped = found.filter((row) => isAsTyped(columnOf(row)));
  return asTyped.length > 0
    ? { rows: asTyped, isSimilar: false }
    : { rows: found, isSimilar: found.length > 0 };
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

/** Removes the mark "n" and leading zeros from a number: "n#038" → "#38". Other texts are returned unchanged. */
const plainNumber = (text: string) => text.replace(/^n?(#?)0*(?=\d)/, '$1');

/** Returns texts of which one is in every column with a matching word. Empty: the typed word is too short for that. */
function hintsFor(word: string): string[] {
  if (/\d/.test(word)) return [plainNumber(word).replace('#', '')];
  const key = soundKey(word);
  if (key.length < 4 || !/[aeiou]/.test(key)) return [];
  // A slip leaves the beginning or the rest unchanged, unless it swaps the letters between them.
  const size = key.length < 6 ? 2 : 3;
  const swapped = `${key.slice(0, size - 1)}${key[size]}`;
  return [` ${key.slice(0, size)}`, ` ${swapped}`, key.slice(size)];
}

/** Numbers must match exactly, except for leading zeros. Phone numbers may lack the area code. */
function numberMatcher(word: string): Matcher {
  const number = plainNumber(word).replace('#', '');
  const isOfRecord = word.startsWith('#');
  return (found) => {
    const plain = plainNumber(found);
    if (plain === `#${number}`) return true;
    return !isOfRecord && (number.length < 8 ? plain === number : plain.endsWith(number));
  };
}

function wordMatcher(
  key: string,
  { isFirst, isAlone }: { isFirst: boolean; isAlone: boolean },
  isKnown: (key: string) => boolean,
): Matcher {
  let isCorrect: boolean | undefined;
  const isMisspelt = () => {
    isCorrect ??= isKnown(key);
    return !isCorrect;
  };

  function isMeant(found: string): boolean {
    if (found === key) return true;
    // A short word can be a size: "P" isn't "Preta".
    if (found.startsWith(key)) return key.length > 2 || isMisspelt();
    if (!isAlone && (isAbbreviation(found, key) || isAbbreviation(key, found))) return true;
    // The first word names a kind of goods or a person: "cinta" isn't "cinto", and "Mário Lima" isn't "Maria Lima".
    if (withoutGender(found) === withoutGender(key)) return !isFirst || (isAlone && isMisspelt());
    return isSlip(key, found) && isMisspelt();
  }

  // Records repeat the same words thousands of times.
  const compared = new Map<string, boolean>();
  return (found, index, all) => {
    const isSame = compared.get(found) ?? isMeant(found);
    compared.set(found, isSame);
    // Two words of the record can be one typed word: "fionobre" finds "Fio Nobre".
    return isSame || found + all[index + 1] === key;
  };
}

const withoutGender = (key: string) => key.replace(/(?<=...)[ao]$/, '');

/** Tells whether a word is short for another one: "conj" for "conjunto", or "jns" for "jeans". */
function isAbbreviation(short: string, word: string): boolean {
  if (/^[^aeiou]{3,4}$/.test(short)) {
    // "jns" becomes /^j[^n]*n[^s]*s/, which takes linear time also in a long word.
    const letters = short.replace(/(?<=.)./g, '[^$&]*$&');
    return new RegExp(`^${letters}`).test(`${word}s`);
  }
  const isBeginning = word.startsWith(short) && word.length > short.length + 2;
  return isBeginning && /^..+[^aeiou]$/.test(short) && short.length < 5;
}

/** Pairs of letters that sound alike in many words. */
const alike = new Set('ei ie ou uo lu ul mn nm sx xs'.split(' '));

/**
 * Tells whether a typed word can be a slip for another one: a letter is missing, added, swapped with its neighbour, or
 * replaced by one that sounds alike. "cinta" isn't "cinza". In words of more than eight letters, any letter can be
 * replaced.
 */
function isSlip(typed: string, meant: string): boolean {
  if (typed.length < 4) return false;
  const at = [...typed].findIndex((letter, index) => letter !== meant[index]);
  const [wrong = '', next = ''] = typed.slice(at);
  const after = typed.slice(at + 1);
  const rest = meant.slice(at);
  // An added letter often makes another word, such as "Marina" and "Maria".
  if (rest === after) return typed.length > 6 || /^[ei]$/.test(wrong + after);
  if (rest.slice(1) === after) return typed.length > 8 || alike.has(wrong + rest[0]);
  const isSwapped = rest === next + wrong + after.slice(1);
  const isMissing = rest.slice(1) === wrong + after;
  return isSwapped || isMissing;
}
