import type { ReactNode } from 'react';

/** A row of samples that wraps. */
export function Samples({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap items-center gap-3">{children}</div>;
}

/** One sample with its name under it. */
export function Sample({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div className="grid justify-items-start gap-1.5">
      {children}
      <span className="text-caption text-ink-3">{name}</span>
    </div>
  );
}
