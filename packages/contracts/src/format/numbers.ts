/**
 * Rounds to the nearest integer. A half is rounded up: 2.5 → 3, −2.5 → −2.
 *
 * Floating-point results can be slightly too small: 0.35 × 1290 gives 451.49999999999994 instead of 451.5. Rounding to
 * 15 significant digits first corrects that.
 */
export function roundHalfUp(value: number): number {
  // Whole numbers skip the slow path below, since reports round a great many of them.
  if (Number.isInteger(value)) return value + 0;
  // Adding 0 turns −0 into 0.
  return Math.round(Number(value.toPrecision(15))) + 0;
}

export function roundToDecimals(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  return roundHalfUp(value * factor) / factor;
}

/**
 * Formats a number in Portuguese: 1234.5 → "1.234,5". A half is rounded away from zero. `Intl.NumberFormat` isn't used,
 * because its first call takes 0.1 s on a cheap phone, just when the point of sale opens.
 */
export function decimalText(value: number, minDecimals: number, maxDecimals: number): string {
  const size = roundToDecimals(Math.abs(value), maxDecimals);
  const [whole = '', digits = ''] = size.toFixed(maxDecimals).split('.');
  const decimals = digits.replace(/0+$/, '').padEnd(minDecimals, '0');
  const sign = value < 0 && size > 0 ? '-' : '';
  return sign + whole.replace(/\B(?=(\d{3})+$)/g, '.') + (decimals && `,${decimals}`);
}

const formatters = new Map<string, Intl.NumberFormat>();

/** Returns a cached formatter, since creating a new one takes longer than using it a hundred times. */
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

/** Replaces the non-breaking spaces that `Intl` formatters insert, so that the text can be searched and compared. */
export function withPlainSpaces(text: string): string {
  return text.replace(/[\u00a0\u202f]/g, ' ');
}
