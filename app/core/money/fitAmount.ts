import type { CSSProperties } from 'react';

/** In a narrow `@container` a long amount is smaller, not cut: its characters are half as wide as high. */
export const fitAmount = (text: string): CSSProperties => ({
  display: 'inline-block',
  fontSize: `min(1em, ${190 / text.length}cqi)`,
  verticalAlign: 'top',
});
