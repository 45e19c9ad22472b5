/*
 * Renders a section's `<h2>` with optional actions at the opposite end of the row. The title may
 * shrink and wrap, while the actions keep their width.
 */
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface SectionTitleProps {
  /** Buttons or links at the right of the title. */
  action?: ReactNode;
  className?: string | undefined;
  children: ReactNode;
}

export function SectionTitle({ action, className, children }: SectionTitleProps) {
  return (
    <div className={cx('k:flex k:items-center k:justify-between k:gap-3', className)}>
      <h2 className="min-w-0 text-title font-semibold">{children}</h2>
      {action && <div className="flex shrink-0 items-center gap-2">{action}</div>}
    </div>
  );
}
