import { withNonBreakingSpaces } from '@torvi/contracts';
import type { ReactNode } from 'react';

/** An amount, a number with what it counts, and a dot, which begins no line. */
const figure = /[−+] R\$ |R\$ | ·|(?<!,\d*)\d (?=\p{Ll})/gu;

/** For running text: "R$ 428,34" and "60 dias" each stay on one line. What has elements in it is left as it is. */
export function unbrokenFigures(text: ReactNode): ReactNode {
  const parts = Array.isArray(text) ? text : [text];
  if (parts.some((part) => typeof part === 'object' && part !== null)) return text;
  return parts
    .filter((part) => typeof part === 'string' || typeof part === 'number')
    .join('')
    .replace(figure, withNonBreakingSpaces);
}
