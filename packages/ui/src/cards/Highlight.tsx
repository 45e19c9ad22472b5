import type { ReactNode } from 'react';

/** The word that must not be missed: a marker stroke on paper, lime on ink. */
export function Highlight({ children }: { children: ReactNode }) {
  return <span className="highlighted">{children}</span>;
}
