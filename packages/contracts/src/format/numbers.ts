/**
 * Rounds to the nearest integer, a half going up (toward positive infinity).
 *
 * Decimal inputs such as 0.35 × 1290 come out of floating point a hair below their half, as
 * 451.49999999999994. Fifteen significant digits bring back the 451.5 that was meant.
 */
export function roundHalfUp(value: number): number {
  // Most amounts are whole, and reports round a great many of them.
  if (Number.isInteger(value)) return value + 0;
  // Adding 0 turns a negative zero into a plain one.
  return Math.round(Number(value.toPrecision(15))) + 0;
}

export function roundToDecimals(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  return roundHalfUp(value * factor) / factor;
}

/**
 * 1234.5 → "1.234,5", a half going away from zero. The browser's own formatters take a cheap phone a tenth
 * of a second at their first use, when the till should open, and longer than this at every other.
 */
export function decimalText(value: number, minDecimals: number, maxDecimals: number): string {
  const size = roundToDecimals(Math.abs(value), maxDecimals);
  const [whole = '', digits = ''] = size.toFixed(maxDecimals).split('.');
  const decimals = digits.replace(/0+$/, '').padEnd(minDecimals, '0');
  const sign = value < 0 && size > 0 ? '-' : '';
  return sign + whole.replace(/\B(?=(\d{3})+$)/g, '.') + (decimals && `,${decimals}`);
}

const formatters = new Map<string, Intl.NumberFormat>();

/** Creating a formatter costs more than a hundred uses of it, so each kind is made once. */
export function numberFormatter(
  locale: string,
  options: Intl.NumberFormatOptions,
): Intl.NumberFormat {
  const key = locale + JSON.stringify(options);
  let formatter = formatters.get(key);
  if (!formatter) {
    formatter = new Intl.NumberFormat(locale, options);
    formatters.set(key, formatter);
  }
  return formatter;
}

/** Formatters part number and sign with fixed spaces, which searches and comparisons miss. */
export function withPlainSpaces(text: string): string {
  return text.replace(/[\u00a0\u202f]/g, ' ');
}
