import type { CSSProperties } from 'react';

/**
 * Returns styles that shrink a long amount in a narrow `@container`, so that it isn't cut off. Assumes characters half
 * as wide as high.
 */
export const fitAmount = (text: string): CSSProperties => ({
  display: 'inline-block',
  fontSize: `min(1em, ${190 / text.length}cqi)`,
  verticalAlign: 'top',
});
