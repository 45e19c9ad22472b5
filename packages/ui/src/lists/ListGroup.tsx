import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface ListGroupProps {
  /** Shows the group as a card with a border, instead of from edge to edge. */
  inset?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Shows rows on a common background, separated by thin lines. */
export function ListGroup({ inset, className, children }: ListGroupProps) {
  return (
    <div
      className={cx(
        // Rows that are a `<label>`, such as `SwitchRow`, have no padding of their own.
        'k:divide-y k:divide-line k:bg-surface k:[&>label]:px-4',
        inset && 'k:overflow-hidden k:rounded-2xl k:border k:border-line k:shadow-card',
        className,
      )}
    >
      {children}
    </div>
  );
}
