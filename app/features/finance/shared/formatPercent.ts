import { formatNumber } from '@torvi/contracts';

interface PercentOptions {
  digits?: number | undefined;
  /** Puts a "+" before positive values. */
  signed?: boolean | undefined;
}

/**
 * Formats a percentage: "4,6%", "−12%". Without `digits`, only values below 10 have a decimal. Without a value, the
 * result is empty.
 */
export function formatPercent(
  value: number | null | undefined,
  { digits, signed = false }: PercentOptions = {},
): string {
  if (value == null || !Number.isFinite(value)) return '';
  const size = Math.abs(value);
  const sign = value < 0 ? '−' : signed && value > 0 ? '+' : '';
  return `${sign}${formatNumber(size, digits ?? (size < 10 ? 1 : 0))}%`;
}
