import { formatCompact } from './counts.ts';
import { decimalText, numberFormatter, roundHalfUp, withPlainSpaces } from './numbers.ts';

/** Most digits an amount can be typed with: R$ 99.999.999.999,99. */
const maxTypedDigits = 13;

/** 123456 → "R$ 1.234,56". Plain spaces only, so the text can be searched and compared. */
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

/** 123456 → "1.234,56". */
export function formatCentsDecimal(cents: number | null | undefined, locale = 'pt-BR'): string {
  const amount = (cents ?? 0) / 100;
  if (locale === 'pt-BR') return decimalText(amount, 2, 2);
  const formatter = numberFormatter(locale, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  return formatter.format(amount);
}

/** Whole reais without their ",00": 5000 → "R$ 50", 4990 → "R$ 49,90". */
export function formatMoneyShort(cents: number): string {
  return formatMoney(cents).replace(/,00$/, '');
}

/** For little room: 95_000 → "R$ 950", 1_250_000 → "R$ 12,5 mil". */
export function formatMoneyCompact(cents: number): string {
  return `R$ ${formatCompact(cents / 100)}`;
}

/** Reads the digits of a text as cents, as a cash register does: "12,34" → 1234. */
export function digitsToCents(text: string): number {
  return Number(text.replace(/\D/g, '').slice(0, maxTypedDigits));
}

/**
 * Reads a typed amount: "89,90", "R$ 1.234,56" and "1,234.56" all work. With both separators, the
 * last one is the decimal one; a lone separator is always decimal.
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

/** The one rule for percentages of an amount: to the nearest cent, half a cent going up. */
export function percentOf(cents: number, percent: number): number {
  return roundHalfUp((cents * percent) / 100);
}

/** How many percent a price is below the full one, for "20% off" marks. */
export function discountPercentOff(
  fullCents: number | null | undefined,
  currentCents: number,
): number {
  if (!fullCents || currentCents >= fullCents) return 0;
  return roundHalfUp(((fullCents - currentCents) / fullCents) * 100);
}
