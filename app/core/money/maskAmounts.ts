import { MASKED_MONEY } from '@torvi/ui';

/** Source of a regular expression for amounts such as "R$ 1.250,00" and "R$ 3,5 mil". Needs the `u` flag. */
export const amountPattern = String.raw`R\$\s?[-−]?\d+(?:\.\d+)*(?:,\d+)?(?:\s?(?:mil|mi|milhão|milhões|bi|bilhão|bilhões)(?![\p{L}\d]))?`;
const amount = new RegExp(amountPattern, 'gu');

export function maskAmounts(text: string): string {
  return text.replace(amount, MASKED_MONEY);
}
