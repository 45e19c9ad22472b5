import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { FigureNotes } from './FigureNotes.tsx';

interface StatProps {
  label: ReactNode;
  value: ReactNode;
  hint?: ReactNode;
  /** Change in percent. Null or undefined: no change is shown. */
  delta?: number | null | undefined;
  className?: string | undefined;
}

/** Shows a figure with its label, where several figures share a card. */
export function Stat({ label, value, hint, delta, className }: StatProps) {
  return (
    <div className={cx('k:min-w-0', className)}>
      <div className="text-caption text-ink-3">{label}</div>
      <div className="cut font-figures text-figure-stat font-semibold tabular-nums">{value}</div>
      <FigureNotes delta={delta} hint={hint} />
    </div>
  );
}
