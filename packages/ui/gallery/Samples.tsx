/*
 * Lays out the gallery's examples: `Samples` puts its children in a wrapping row, and `Sample`
 * sets a caption below one example.
 */
import type { ReactNode } from 'react';

export function Samples({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap items-center gap-3">{children}</div>;
}

export function Sample({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div className="grid justify-items-start gap-1.5">
      {children}
      <span className="text-caption text-ink-3">{name}</span>
    </div>
  );
}
