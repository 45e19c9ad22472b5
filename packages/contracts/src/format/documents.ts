/**
 * Returns a CPF or CNPJ as capital letters and digits only. A label such as "CNPJ:" in a pasted text is removed. Since
 * 2026, a CNPJ may contain letters.
 */
export function normalizeTaxId(text: string | null | undefined): string {
  return (text ?? '')
    .toUpperCase()
    .replace(/^\W*((CPF|CNPJ)\W+)+/, '')
    .replace(/[^0-9A-Z]/g, '');
}

/** Tells whether a text is a CPF or a CNPJ with correct check digits. */
export function isValidTaxId(text: string | null | undefined): boolean {
  const id = normalizeTaxId(text);
  if (new Set(id).size === 1) return false;
  if (id.length === 11) return /^\d+$/.test(id) && hasCheckDigits(id, 11);
  return /^[0-9A-Z]{12}\d{2}$/.test(id) && hasCheckDigits(id, 9);
}

/** Returns the label for a document number: "CPF" for 11 characters, "CNPJ" for 14, otherwise "Doc." */
export function taxIdKind(text: string | null | undefined): string {
  const { length } = normalizeTaxId(text);
  if (length === 11) return 'CPF';
  return length === 14 ? 'CNPJ' : 'Doc.';
}

/** Formats a complete CPF or CNPJ: "12.ABC.345/01DE-35". Other texts are returned unchanged. */
export function formatTaxId(text: string | null | undefined): string {
  const { length } = normalizeTaxId(text);
  return length === 11 || length === 14 ? formatTaxIdPartial(text) : (text ?? '');
}

const cpfMarks: Readonly<Record<number, string>> = { 3: '.', 6: '.', 9: '-' };
const cnpjMarks: Readonly<Record<number, string>> = { 2: '.', 5: '.', 8: '/', 12: '-' };

/**
 * Formats a CPF or CNPJ while it is typed. Up to 11 digits are formatted as a CPF, longer texts and those with letters
 * as a CNPJ.
 */
export function formatTaxIdPartial(text: string | null | undefined): string {
  const id = normalizeTaxId(text).slice(0, 14);
  const marks = /^\d{0,11}$/.test(id) ? cpfMarks : cnpjMarks;
  return Array.from(id, (character, at) => (marks[at] ?? '') + character).join('');
}

/**
 * Checks the last two digits, which are calculated from the other characters. Their weights, from right to left, are 2,
 * 3, 4 … up to `highestWeight`, then 2 again.
 */
function hasCheckDigits(id: string, highestWeight: number): boolean {
  const checkDigit = (length: number) => {
    const weight = (index: number) => ((length - 1 - index) % (highestWeight - 1)) + 2;
    const values = valuesOf(id.slice(0, length));
    const sum = values.reduce((total, value, index) => total + value * weight(index), 0);
    return ((sum * 10) % 11) % 10;
  };
  return id.endsWith(`${checkDigit(id.length - 2)}${checkDigit(id.length - 1)}`);
}

/** Returns the value of each character for the check digits: digits count as themselves, A as 17 and Z as 42. */
function valuesOf(characters: string): number[] {
  return Array.from(characters, (character) => character.charCodeAt(0) - 48);
}
