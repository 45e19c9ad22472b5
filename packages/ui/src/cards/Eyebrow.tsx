import type { ReactNode } from 'react';

/** Shows a short line in small capitals above a title. */
export function Eyebrow({ children }: { children: ReactNode }) {
  return (
    <p className="flex items-center gap-2 text-micro font-semibold tracking-wider text-ink-3 uppercase">
      {children}
    </p>
  );
}
