/** Capital letters and digits only: since 2026 a CNPJ may hold letters. Copied ones often begin with "CNPJ:". */
export function normalizeTaxId(text: string | null | undefined): string {
  return (text ?? '')
    .toUpperCase()
    .replace(/^\W*((CPF|CNPJ)\W+)+/, '')
    .replace(/[^0-9A-Z]/g, '');
}

/** A CPF or a CNPJ, the latter with or without letters. */
export function isValidTaxId(text: string | null | undefined): boolean {
  const id = normalizeTaxId(text);
  if (new Set(id).size === 1) return false;
  if (id.length === 11) return /^\d+$/.test(id) && hasCheckDigits(id, 11);
  return /^[0-9A-Z]{12}\d{2}$/.test(id) && hasCheckDigits(id, 9);
}

/** What a document is called in front of its number. */
export function taxIdKind(text: string | null | undefined): string {
  const { length } = normalizeTaxId(text);
  if (length === 11) return 'CPF';
  return length === 14 ? 'CNPJ' : 'Doc.';
}

/** "12.ABC.345/01DE-35". What is neither CPF nor CNPJ stays as it is. */
export function formatTaxId(text: string | null | undefined): string {
  const { length } = normalizeTaxId(text);
  return length === 11 || length === 14 ? formatTaxIdPartial(text) : (text ?? '');
}

const cpfMarks: Readonly<Record<number, string>> = { 3: '.', 6: '.', 9: '-' };
const cnpjMarks: Readonly<Record<number, string>> = { 2: '.', 5: '.', 8: '/', 12: '-' };

/** A CPF or CNPJ as it is being typed: up to 11 digits are a CPF, whatever is longer or has letters a CNPJ. */
export function formatTaxIdPartial(text: string | null | undefined): string {
  const id = normalizeTaxId(text).slice(0, 14);
  const marks = /^\d{0,11}$/.test(id) ? cpfMarks : cnpjMarks;
  return Array.from(id, (character, at) => (marks[at] ?? '') + character).join('');
}

/** The last two digits follow from the rest, whose weights run from 2 up to the highest from the right, over and over. */
function hasCheckDigits(id: string, highestWeight: number): boolean {
  const checkDigit = (length: number) => {
    const weight = (index: number) => ((length - 1 - index) % (highestWeight - 1)) + 2;
    const values = valuesOf(id.slice(0, length));
    const sum = values.reduce((total, value, index) => total + value * weight(index), 0);
    return ((sum * 10) % 11) % 10;
  };
  return id.endsWith(`${checkDigit(id.length - 2)}${checkDigit(id.length - 1)}`);
}

/** Digits count as themselves, A as 17 and Z as 42. */
function valuesOf(characters: string): number[] {
  return Array.from(characters, (character) => character.charCodeAt(0) - 48);
}
