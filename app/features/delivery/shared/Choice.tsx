/*
 * Lays out a heading and, below it, whatever children it gets; it keeps no state of its own.
 */
import type { ReactNode } from 'react';

interface ChoiceProps {
  title: string;
  children: ReactNode;
}

/** A few options under their question. */
export function Choice({ title, children }: ChoiceProps) {
  return (
    <div className="grid gap-1.5">
      <h3 className="font-medium text-label">{title}</h3>
      {children}
    </div>
  );
}
