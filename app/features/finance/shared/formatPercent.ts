import { formatNumber } from '@torvi/contracts';

interface PercentOptions {
  digits?: number | undefined;
  /** Gains carry a "+". */
  signed?: boolean | undefined;
}

/** "4,6%", "−12%". By itself only small figures have a decimal. Empty where there is no figure. */
export function formatPercent(
  value: number | null | undefined,
  { digits, signed = false }: PercentOptions = {},
): string {
  if (value == null || !Number.isFinite(value)) return '';
  const size = Math.abs(value);
  const sign = value < 0 ? '−' : signed && value > 0 ? '+' : '';
  return `${sign}${formatNumber(size, digits ?? (size < 10 ? 1 : 0))}%`;
}
