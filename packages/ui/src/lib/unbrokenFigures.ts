import { withNonBreakingSpaces } from '@torvi/contracts';
import type { ReactNode } from 'react';

/** Spaces at which a line must not break: within amounts, between a number and its unit, and before a "·". */
const figure = /[−+] R\$ |R\$ | ·|(?<!,\d*)\d (?=\p{Ll})/gu;

/**
 * Keeps amounts and numbers with their units on one line, such as "R$ 428,34" and "60 dias". Text that contains React
 * elements is returned unchanged.
 */
export function unbrokenFigures(text: ReactNode): ReactNode {
  const parts = Array.isArray(text) ? text : [text];
  if (parts.some((part) => typeof part === 'object' && part !== null)) return text;
  return parts
    .filter((part) => typeof part === 'string' || typeof part === 'number')
    .join('')
    .replace(figure, withNonBreakingSpaces);
}
