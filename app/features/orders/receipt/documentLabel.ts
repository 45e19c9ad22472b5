/*
 * Names a Brazilian taxpayer number by its digit count: 11 and 14 have names, others get "Doc.".
 */
import { digitsOnly, formatDocument } from '@torvi/contracts';

const kinds: Partial<Record<number, string>> = { 11: 'CPF', 14: 'CNPJ' };

/** "CNPJ: 11.222.333/0001-81". */
export function documentLabel(document: string): string {
  // Punctuation is stripped before counting, so "11.222.333/0001-81" counts as 14.
  return `${kinds[digitsOnly(document).length] ?? 'Doc.'}: ${formatDocument(document)}`;
}
