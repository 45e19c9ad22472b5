import { formatMoney, formatMoneyCompact, withNonBreakingSpaces } from '@torvi/contracts';
import { MASKED_MONEY } from '@torvi/ui';
import { usePrivacyHidden } from './usePrivacyStore.ts';

interface MoneyTextOptions {
  /** Whether large amounts are shortened: "R$ 12,5 mil". */
  compact?: boolean | undefined;
  /** Whether positive amounts have a "+". Negative amounts always have a "−". */
  signed?: boolean | undefined;
}

export type MoneyFormatter = (cents: number, options?: MoneyTextOptions) => string;

/** Returns a function that formats amounts in cents. It masks them while privacy mode is on. */
export function useMoney(): MoneyFormatter {
  return usePrivacyHidden() ? maskedText : moneyText;
}

const maskedText: MoneyFormatter = () => MASKED_MONEY;

const moneyText: MoneyFormatter = (cents, { compact = false, signed = false } = {}) => {
  const size = Math.abs(cents);
  const sign = cents < 0 ? '− ' : signed && cents > 0 ? '+ ' : '';
  return withNonBreakingSpaces(sign + (compact ? formatMoneyCompact(size) : formatMoney(size)));
};
