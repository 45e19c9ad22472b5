import { maskAmounts } from './maskAmounts.ts';
import { usePrivacyHidden } from './usePrivacyStore.ts';

/** Returns a function for texts from the server. It masks their amounts while privacy mode is on. */
export function useMaskAmounts(): (text: string) => string {
  return usePrivacyHidden() ? maskAmounts : asWritten;
}

const asWritten = (text: string) => text;
