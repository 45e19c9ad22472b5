import {
  type CouponDiscountType,
  maxCouponCodeLength,
  roundHalfUp,
  stripDiacritics,
} from '@torvi/contracts';

const wanted = 3;

/** Removes characters that a coupon code can't have: "bem vinda 10!" → "BEMVINDA10". */
export function sanitizeCouponCode(typed: string): string {
  return stripDiacritics(typed)
    .toUpperCase()
    .replace(/[^A-Z0-9_-]/g, '')
    .slice(0, maxCouponCodeLength);
}

export function couponCodeFault(code: string): string | undefined {
  if (code === '') return 'Informe o código do cupom';
  if (code.length < 3) return 'Use pelo menos 3 caracteres';
  if (/[^A-Z0-9_-]/.test(code)) return 'Use apenas letras, números, - e _';
  return undefined;
}

/** Returns the word with which suggested codes begin, taken from the store's names: "Ótica Central" → "OTICA". */
function couponCodePrefix(storeNames: readonly (string | null | undefined)[]): string {
  const words = storeNames.flatMap((name) => {
    const plain = stripDiacritics(name ?? '').toUpperCase();
    return plain.match(/[A-Z0-9]+/)?.[0] ?? [];
  });
  return words.find(({ length }) => length >= 3 && length <= 8) ?? words[0]?.slice(0, 6) ?? 'LOJA';
}

/** Suggests three codes that no other coupon has. `value` is a percentage, or an amount in cents. */
export function suggestCouponCodes(
  discountType: CouponDiscountType,
  value: number,
  storeNames: readonly (string | null | undefined)[],
  taken: readonly string[],
): string[] {
  const prefix = couponCodePrefix(storeNames);
  const number = Math.max(1, roundHalfUp(discountType === 'percent' ? value : value / 100));
  const candidates = {
    percent: [prefix, 'BEMVINDA', 'VOLTE', 'PROMO', 'QUERO'].map((word) => `${word}${number}`),
    fixed: [prefix, 'GANHE', 'DESCONTO', 'VOLTE'].map((word) => `${word}${number}`),
    free_shipping: ['FRETEGRATIS', `${prefix}FRETE`, 'ENTREGAGRATIS', 'FRETEZERO'],
  }[discountType];

  const free = new Set(candidates.filter((code) => code.length >= 3 && !taken.includes(code)));
  while (free.size < wanted) {
    const code = `${prefix.slice(0, 6)}${randomEnding()}`;
    if (!taken.includes(code)) free.add(code);
  }
  return [...free].slice(0, wanted);
}

/** Returns four random letters and digits. */
const randomEnding = () =>
  Math.floor(Math.random() * 36 ** 4)
    .toString(36)
    .padStart(4, '0')
    .toUpperCase();

/** Returns the code, with a number added if another coupon already has it: "VOLTE20-2". */
export function uniqueCouponCode(code: string, taken: readonly string[]): string {
  if (!taken.includes(code)) return code;
  const start = code.slice(0, maxCouponCodeLength - '-99'.length);
  const numbered = Array.from({ length: 98 }, (_, place) => `${start}-${place + 2}`);
  return numbered.find((candidate) => !taken.includes(candidate)) ?? code;
}
