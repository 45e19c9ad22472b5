import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface ListGroupProps {
  /** A card of its own instead of running edge to edge. */
  inset?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** One surface for rows that belong together, divided by hairlines. */
export function ListGroup({ inset, className, children }: ListGroupProps) {
  return (
    <div
      className={cx(
        // Rows that are a label, such as `SwitchRow`, are as wide as their text elsewhere.
        'k:divide-y k:divide-line k:bg-surface k:[&>label]:px-4',
        inset && 'k:overflow-hidden k:rounded-2xl k:border k:border-line k:shadow-card',
        className,
      )}
    >
      {children}
    </div>
  );
}
