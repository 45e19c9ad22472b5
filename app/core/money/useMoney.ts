import { formatMoney, formatMoneyCompact, withNonBreakingSpaces } from '@torvi/contracts';
import { MASKED_MONEY } from '@torvi/ui';
import { usePrivacyHidden } from './usePrivacyStore.ts';

interface MoneyTextOptions {
  /** "R$ 12,5 mil", for little room. */
  compact?: boolean | undefined;
  /** Gains carry a "+"; losses always have their "−". */
  signed?: boolean | undefined;
}

export type MoneyFormatter = (cents: number, options?: MoneyTextOptions) => string;

/** Writes amounts into texts, masked while privacy mode hides them. */
export function useMoney(): MoneyFormatter {
  return usePrivacyHidden() ? maskedText : moneyText;
}

const maskedText: MoneyFormatter = () => MASKED_MONEY;

const moneyText: MoneyFormatter = (cents, { compact = false, signed = false } = {}) => {
  const size = Math.abs(cents);
  const sign = cents < 0 ? '− ' : signed && cents > 0 ? '+ ' : '';
  return withNonBreakingSpaces(sign + (compact ? formatMoneyCompact(size) : formatMoney(size)));
};
