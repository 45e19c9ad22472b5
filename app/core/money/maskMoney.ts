import { MASKED_MONEY } from '@torvi/ui';

/** "R$ 1.250,00" or "R$ 3,5 mil", as the source of an expression with the flag `u`. */
export const amountPattern = String.raw`R\$\s?[-−]?\d+(?:\.\d+)*(?:,\d+)?(?:\s?(?:mil|mi|milhão|milhões|bi|bilhão|bilhões)(?![\p{L}\d]))?`;
const amount = new RegExp(amountPattern, 'gu');

/** Masks the amounts inside a sentence that the server wrote. */
export function maskMoney(text: string): string {
  return text.replace(amount, MASKED_MONEY);
}
