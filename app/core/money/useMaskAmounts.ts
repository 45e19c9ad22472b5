import { maskMoney } from './maskMoney.ts';
import { usePrivacyHidden } from './usePrivacyStore.ts';

/** Writes what the server worded, its amounts masked while privacy mode hides them. */
export function useMaskAmounts(): (text: string) => string {
  return usePrivacyHidden() ? maskMoney : asWritten;
}

const asWritten = (text: string) => text;
