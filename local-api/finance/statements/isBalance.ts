import { normalizeSearch } from '@torvi/contracts';

/** Tells whether a line only states a balance, such as "SALDO ANTERIOR", "S A L D O" or "SDO CTA". */
export const isBalance = (description: string): boolean =>
  /^(saldo|s a l d o|sdo\b)/.test(normalizeSearch(description));
