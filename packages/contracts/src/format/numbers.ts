/**
 * Rounds to the nearest integer, a half going up (toward positive infinity).
 *
 * Decimal inputs such as 0.35 × 1290 come out of floating point a hair below their half, as
 * 451.49999999999994. Fifteen significant digits bring back the 451.5 that was meant.
 */
export function roundHalfUp(value: number): number {
  // Adding 0 turns a negative zero into a plain one.
  return Math.round(Number(value.toPrecision(15))) + 0;
}

export function roundToDecimals(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  return roundHalfUp(value * factor) / factor;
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
