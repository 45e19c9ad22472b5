import { normalizeSearch } from '@torvi/contracts';

/** Banks write balances among the movements: "SALDO ANTERIOR", "S A L D O", "SDO CTA". No money moved there. */
export const isBalance = (description: string): boolean =>
  /^(saldo|s a l d o|sdo\b)/.test(normalizeSearch(description));
