import { formatCompact } from './counts.ts';
import { decimalText, numberFormatter, roundHalfUp, withPlainSpaces } from './numbers.ts';

/** Highest number of digits in a money field, enough for R$ 99.999.999.999,99. */
const maxTypedDigits = 13;

/**
 * Formats an amount: 123456 → "R$ 1.234,56". The text has no non-breaking spaces, so it can be searched and compared.
 */
export function formatMoney(
  cents: number | null | undefined,
  currency = 'BRL',
  locale = 'pt-BR',
): string {
  const amount = (cents ?? 0) / 100;
  if (currency === 'BRL' && locale === 'pt-BR') {
    return decimalText(amount, 2, 2).replace(/^-?/, '$&R$ ');
  }
  const formatter = numberFormatter(locale, {
    style: 'currency',
    currency,
    minimumFractionDigits: 2,
  });
  return withPlainSpaces(formatter.format(amount));
}

/** Formats an amount without its currency: 123456 → "1.234,56". */
export function formatCentsDecimal(cents: number | null | undefined, locale = 'pt-BR'): string {
  const amount = (cents ?? 0) / 100;
  if (locale === 'pt-BR') return decimalText(amount, 2, 2);
  const formatter = numberFormatter(locale, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  return formatter.format(amount);
}

/** Formats an amount without ",00": 5000 → "R$ 50", 4990 → "R$ 49,90". */
export function formatMoneyShort(cents: number): string {
  return formatMoney(cents).replace(/,00$/, '');
}

/** Formats an amount for small spaces: 95_000 → "R$ 950", 1_250_000 → "R$ 12,5 mil". */
export function formatMoneyCompact(cents: number): string {
  return `R$ ${formatCompact(cents / 100)}`;
}

/** Reads all digits of a text as cents, as money fields do while the user types: "12,34" → 1234. */
export function digitsToCents(text: string): number {
  return Number(text.replace(/\D/g, '').slice(0, maxTypedDigits));
}

/**
 * Parses an amount such as "89,90", "R$ 1.234,56" or "1,234.56" into cents. If the text has both commas and points, the
 * last of them is the decimal separator. A single comma or point is always a decimal separator, so "1.234" is R$ 1,23.
 * Null: not a number.
 */
export function parseMoneyCents(text: string | null | undefined): number | null {
  const typed = (text ?? '').replace(/[^\d.,-]/g, '');
  if (typed === '') return null;

  const amount = Number(withDecimalPoint(typed));
  return Number.isFinite(amount) ? roundHalfUp(amount * 100) : null;
}

function withDecimalPoint(typed: string): string {
  const commaIsDecimal = typed.lastIndexOf(',') > typed.lastIndexOf('.');
  return commaIsDecimal ? typed.replaceAll('.', '').replace(',', '.') : typed.replaceAll(',', '');
}

/**
 * Calculates a percentage of an amount. Half a cent is rounded up. Used for all such calculations, so that screens and
 * server get the same totals.
 */
export function percentOf(cents: number, percent: number): number {
  return roundHalfUp((cents * percent) / 100);
}

/** Returns by how many percent the current price is below the full price, for "20% off" badges. 0: no discount. */
export function discountPercentOff(
  fullCents: number | null | undefined,
  currentCents: number,
): number {
  if (!fullCents || currentCents >= fullCents) return 0;
  return roundHalfUp(((fullCents - currentCents) / fullCents) * 100);
}
