import type { ReactNode } from 'react';
import { DeltaBadge } from './DeltaBadge.tsx';

export interface FigureNotesProps {
  /** Change in percent. */
  delta?: number | null | undefined;
  /** For figures where less is better, such as expenses. */
  invertDelta?: boolean | undefined;
  /** What it is compared with: "vs. ontem". */
  deltaLabel?: ReactNode;
  hint?: ReactNode;
}

/** The line under a figure. */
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
