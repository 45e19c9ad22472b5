import { digitsOnly } from './text.ts';

export function isValidCpf(text: string | null | undefined): boolean {
  const digits = digitsOnly(text);
  if (digits.length !== 11 || isOneCharacterRepeated(digits)) return false;

  const checkDigit = (length: number) => {
    const values = valuesOf(digits.slice(0, length));
    const sum = values.reduce((total, value, index) => total + value * (length + 1 - index), 0);
    return ((sum * 10) % 11) % 10;
  };
  return digits.endsWith(`${checkDigit(9)}${checkDigit(10)}`);
}

export function isValidCnpj(text: string | null | undefined): boolean {
  const digits = digitsOnly(text);
  return digits.length === 14 && hasCnpjCheckDigits(digits);
}

export function isValidCpfOrCnpj(text: string | null | undefined): boolean {
  return digitsOnly(text).length === 11 ? isValidCpf(text) : isValidCnpj(text);
}

export function formatDocument(text: string | null | undefined): string {
  const digits = digitsOnly(text);
  if (digits.length === 11) return withCpfMask(digits);
  if (digits.length === 14) return withCnpjMask(digits);
  return text ?? '';
}

/** Capital letters and digits only: since 2026 a CNPJ may hold letters. */
export function normalizeTaxId(text: string | null | undefined): string {
  return (text ?? '').toUpperCase().replace(/[^0-9A-Z]/g, '');
}

/** A CPF or a CNPJ, the latter with or without letters. */
export function isValidTaxId(text: string | null | undefined): boolean {
  const id = normalizeTaxId(text);
  if (id.length === 11) return /^\d+$/.test(id) && isValidCpf(id);
  return /^[0-9A-Z]{12}\d{2}$/.test(id) && hasCnpjCheckDigits(id);
}

export function formatTaxId(text: string | null | undefined): string {
  const id = normalizeTaxId(text);
  if (id.length === 11) return /^\d+$/.test(id) ? withCpfMask(id) : id;
  if (id.length === 14) return withCnpjMask(id);
  return text ?? '';
}

const cpfMarks: Readonly<Record<number, string>> = { 3: '.', 6: '.', 9: '-' };
const cnpjMarks: Readonly<Record<number, string>> = { 2: '.', 5: '.', 8: '/', 12: '-' };

/** The same while it is being typed: up to 11 digits are a CPF, whatever is longer or has letters a CNPJ. */
export function formatTaxIdPartial(text: string | null | undefined): string {
  const id = normalizeTaxId(text).slice(0, 14);
  const marks = /^\d{0,11}$/.test(id) ? cpfMarks : cnpjMarks;
  return Array.from(id, (character, at) => (marks[at] ?? '') + character).join('');
}

function hasCnpjCheckDigits(id: string): boolean {
  if (isOneCharacterRepeated(id)) return false;

  const checkDigit = (length: number) => {
    // The weights run 2 to 9 from the right, over and over.
    const weight = (index: number) => ((length - 1 - index) % 8) + 2;
    const values = valuesOf(id.slice(0, length));
    const sum = values.reduce((total, value, index) => total + value * weight(index), 0);
    return sum % 11 < 2 ? 0 : 11 - (sum % 11);
  };
  return id.endsWith(`${checkDigit(12)}${checkDigit(13)}`);
}

/** Digits count as themselves, A as 17 and Z as 42. */
function valuesOf(characters: string): number[] {
  return Array.from(characters, (character) => character.charCodeAt(0) - 48);
}

function isOneCharacterRepeated(text: string): boolean {
  return new Set(text).size === 1;
}

function withCpfMask(digits: string): string {
  return digits.replace(/^(.{3})(.{3})(.{3})(.{2})$/, '$1.$2.$3-$4');
}

function withCnpjMask(id: string): string {
  return id.replace(/^(.{2})(.{3})(.{3})(.{4})(.{2})$/, '$1.$2.$3/$4-$5');
}
