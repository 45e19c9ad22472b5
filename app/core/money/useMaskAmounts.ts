import { maskMoney } from './maskMoney.ts';
import { usePrivacyHidden } from './usePrivacyStore.ts';

/** Returns a function for texts from the server. It masks their amounts while privacy mode is on. */
export function useMaskAmounts(): (text: string) => string {
  return usePrivacyHidden() ? maskMoney : asWritten;
}

const asWritten = (text: string) => text;
