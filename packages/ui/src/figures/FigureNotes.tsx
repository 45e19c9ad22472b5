import type { ReactNode } from 'react';
import { DeltaBadge } from './DeltaBadge.tsx';

export interface FigureNotesProps {
  /** Change in percent. Null or undefined: no change is shown. */
  delta?: number | null | undefined;
  /** Shows a rise as bad news, for figures such as expenses. */
  invertDelta?: boolean | undefined;
  /** Period of comparison, such as "vs. ontem". */
  deltaLabel?: ReactNode;
  hint?: ReactNode;
}

/** Shows the line below a figure, with its change and a hint. */
export function FigureNotes({ delta, invertDelta, deltaLabel, hint }: FigureNotesProps) {
  const hasDelta = delta !== undefined && delta !== null;
  if (!hasDelta && !hint) return null;

  return (
    <span className="flex flex-wrap items-center gap-x-1.5 text-caption text-ink-3">
      {hasDelta && <DeltaBadge value={delta} invert={invertDelta} suffix={deltaLabel} />}
      {hint && <span>{hint}</span>}
    </span>
  );
}
