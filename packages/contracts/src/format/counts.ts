import { decimalText, numberFormatter, withPlainSpaces } from './numbers.ts';

/** Formats a number without decimals: 1234 → "1.234". */
export function formatInteger(value: number): string {
  return formatNumber(value, 0);
}

/** Formats a number without trailing zeros: 2.5 → "2,5", 2 → "2". */
export function formatNumber(value: number, maxDecimals = 1): string {
  return decimalText(value, 0, maxDecimals);
}

/** Formats a percentage: 12.34 → "12,3%". */
export function percentText(value: number, maxDecimals = 1): string {
  return `${formatNumber(value, maxDecimals)}%`;
}

/** Shortens numbers from 1,000 on: 950 → "950", 12_500 → "12,5 mil". */
export function formatCompact(value: number): string {
  if (Math.abs(value) < 1000) return formatInteger(value);
  const formatter = numberFormatter('pt-BR', { notation: 'compact', maximumFractionDigits: 1 });
  return withPlainSpaces(formatter.format(value));
}

/** Returns the change from the previous figure in percent. Null: there is no previous figure, or it is 0. */
export function percentChange(current: number, previous: number | null | undefined): number | null {
  if (previous == null) return null;
  if (previous === 0) return current === 0 ? 0 : null;
  return ((current - previous) / Math.abs(previous)) * 100;
}
