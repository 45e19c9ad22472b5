export function digitsOnly(text: string | null | undefined): string {
  return (text ?? '').replace(/\D/g, '');
}

/** Replaces all spaces, so that the text stays on one line. */
export function withNonBreakingSpaces(text: string): string {
  return text.replaceAll(' ', '\u00a0');
}

/** Removes accents: "Ação" → "Acao". */
export function stripDiacritics(text: string): string {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}

/** Returns the text as searches compare it: lower case, without accents or extra spaces. */
export function normalizeSearch(text: string): string {
  return stripDiacritics(text).toLowerCase().trim().replace(/\s+/g, ' ');
}

/** Maximum length of a slug, the last segment of a catalogue's URL. */
export const maxSlugLength = 48;

/** Turns a name into a slug: "Moda & Cia!" → "moda-cia". Empty: the name has no usable characters. */
export function slugify(text: string, maxLength = maxSlugLength): string {
  return stripDiacritics(text)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, maxLength)
    .replace(/-$/, '');
}

/**
 * Returns the initials of the first and the last word: "Casa das Flores" → "CF". A single word gives its first two
 * letters: "loja" → "LO".
 */
export function initialsOf(name: string): string {
  const words = name
    .trim()
    .split(/\s+/)
    .map((word) => word.replace(/[^\p{L}\p{N}]/gu, ''))
    .filter((word) => word !== '');

  const [first, ...others] = words.map((word) => Array.from(word));
  const last = others.at(-1);
  if (!first) return '?';
  return (last ? [first[0], last[0]] : first.slice(0, 2)).join('').toUpperCase();
}

// Titles that people put before a first name. The last alternative matches initials, as in "J. Carlos".
const formsOfAddress =
  'dona|seu|sra?|srta|senhora?|dra?|doutora?|profa?|professora?|padre|pastora?|frei|irmã|tia|tio|vó|vô|vovó|vovô|\\p{L}';
const calledBy = new RegExp(`^(?:(?:${formsOfAddress})[.ª]*\\s+)*\\S+`, 'iu');

/** Returns the name by which to address a person: "Ana Paula Souza" → "Ana", "Dona Maria Reis" → "Dona Maria". */
export function firstName(name: string | null | undefined): string {
  return (name ?? '').trim().match(calledBy)?.[0] ?? '';
}

/** Returns "Olá, Ana!", or "Olá!" if the name is unknown. */
export function greeting(name: string | null | undefined): string {
  const called = firstName(name);
  return called ? `Olá, ${called}!` : 'Olá!';
}

/**
 * Matches store names that already contain the noun "loja": "Loja da Ana", "Minha Loja", "Super Lojinha", "Lojas
 * Silva".
 */
const isCalledLoja = /^((\p{L}*a|super|mini|grande|melhor)\s+)*(loja|lojinha)s?(?!\p{L})/iu;

/** Returns a store's name for use after "a", "da" or "na". Adds "loja" if needed: "loja Ateliê Azul", "Loja da Ana". */
export function storeNameWithNoun(name: string): string {
  const bare = name.replace(/^as?\s+/i, '');
  return isCalledLoja.test(bare) ? bare : `loja ${name}`;
}

/** Ends a text with a full stop, unless it already ends with a punctuation mark. */
export function withFinalPeriod(text: string): string {
  return /[.!?…]$/.test(text) ? text : `${text}.`;
}

/** Capitalizes the first letter only: "março de 2025" → "Março de 2025". */
export function capitalize<Text extends string | null | undefined>(text: Text): Text | string {
  return text ? text.charAt(0).toLocaleUpperCase('pt-BR') + text.slice(1) : text;
}

/** Cuts a text that is too long. The result has `maxLength` characters, including the "…" at its end. */
export function truncate(text: string, maxLength: number): string {
  return text.length > maxLength ? `${text.slice(0, maxLength - 1)}…` : text;
}

/** Joins items as in a sentence: ["a", "b", "c"] → "a, b e c". */
export function joinList(items: readonly string[]): string {
  if (items.length < 2) return items.join('');
  return `${items.slice(0, -1).join(', ')} e ${items.at(-1)}`;
}

/** Joins the parts that aren't empty: "Rua A, 10". */
export const joined = (
  separator: string,
  parts: readonly (string | false | null | undefined)[],
): string => parts.filter((part) => part && part.trim() !== '').join(separator);

const connectors = new Set(
  'a à ao aos as com da das de do dos e em na nas no nos o os ou para por sem'.split(' '),
);
const sizes = new Set('pp gg xg xgg eg egg uv dz g1 g2 g3 g4'.split(' '));

/**
 * Converts names typed in capitals to title case: "CALÇA DA MARCA X 38" → "Calça da Marca X 38". Other names are
 * returned unchanged.
 */
export function titleCaseIfAllCaps(text: string): string {
  const letters = text.match(/\p{L}/gu) ?? [];
  const allCapitals = letters.every((letter) => letter === letter.toLocaleUpperCase('pt-BR'));
  if (letters.length < 2 || !allCapitals) return text;

  const pieces = text.toLocaleLowerCase('pt-BR').split(/([\s\-/+]+)/);
  const firstWord = pieces.findIndex((piece, index) => index % 2 === 0 && piece !== '');
  return pieces
    .map((piece, index) => (index % 2 === 0 ? titleCaseWord(piece, index === firstWord) : piece))
    .join('');
}

function titleCaseWord(word: string, isFirst: boolean): string {
  if (connectors.has(word) && !isFirst) return word;
  if (sizes.has(word) || /\d/.test(word) || word.length === 1) {
    return word.toLocaleUpperCase('pt-BR');
  }
  return word.charAt(0).toLocaleUpperCase('pt-BR') + word.slice(1);
}
