import type { ReactNode } from 'react';

/** Highlights the most important words of a text with a marker stroke, or in lime on a dark background. */
export function Highlight({ children }: { children: ReactNode }) {
  return <span className="highlighted">{children}</span>;
}
