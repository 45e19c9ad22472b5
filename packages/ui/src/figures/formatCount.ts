/*
 * Writes a number as Brazilian text, in a named format or through the caller's own function, which
 * ignores `decimals`.
 */
import { formatMoney, numberFormatter, roundHalfUp } from '@torvi/contracts';

export type CountFormat = 'integer' | 'decimal' | 'percent' | 'money' | ((value: number) => string);

/** Writes any number on the way to a value as that value itself is written. */
export function formatCount(value: number, format: CountFormat, decimals?: number): string {
  if (typeof format === 'function') return format(value);
  switch (format) {
    case 'money':
      // The value is in cents, and fractions of a cent are rounded away first.
      return formatMoney(roundHalfUp(value));
    case 'percent':
      return `${numberFormatter('pt-BR', { maximumFractionDigits: decimals ?? 1 }).format(value)}%`;
    case 'decimal': {
      // Minimum and maximum are equal, so 2.5 becomes 2,50, whereas a percentage drops trailing
      // zeros.
      const digits = decimals ?? 2;
      return numberFormatter('pt-BR', {
        minimumFractionDigits: digits,
        maximumFractionDigits: digits,
      }).format(value);
    }
    case 'integer':
      return numberFormatter('pt-BR', {}).format(roundHalfUp(value));
  }
}
