import { MASKED_MONEY } from '@torvi/ui';

const amount =
  /R\$\s?[-−]?\d+(?:\.\d+)*(?:,\d+)?(?:\s?(?:mil|mi|milhão|milhões|bi|bilhão|bilhões)(?![\p{L}\d]))?/gu;

/** Masks the amounts inside a sentence that the server wrote. */
export function maskMoney(text: string): string {
  return text.replace(amount, MASKED_MONEY);
}
