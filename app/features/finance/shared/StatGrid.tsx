import { cx, useIsTabletUp } from '@torvi/ui';
import type { ReactNode } from 'react';

const columnClasses = { 3: 'sm:grid-cols-3', 4: 'sm:grid-cols-2 xl:grid-cols-4' };

interface StatGridProps {
  /** Label of the section for screen readers. */
  label: string;
  cols?: keyof typeof columnClasses | undefined;
  /** One `KpiCard` for each figure. */
  children: ReactNode;
}

/** Shows figures side by side. On phones, they scroll sideways, and part of the next one is visible. */
export function StatGrid({ label, cols = 4, children }: StatGridProps) {
  const isTabletUp = useIsTabletUp();
  return (
    <section
      aria-label={label}
      // Focusable on phones, so that the arrow keys can scroll the figures.
      tabIndex={isTabletUp ? undefined : 0}
      className={cx(
        'grid gap-3 max-sm:-mx-4 max-sm:snap-x max-sm:snap-mandatory max-sm:scroll-px-4 max-sm:auto-cols-[clamp(13.75rem,72%,18.75rem)] max-sm:grid-flow-col max-sm:overflow-x-auto max-sm:px-4 max-sm:scrollbar-none max-sm:*:snap-start',
        columnClasses[cols],
      )}
    >
      {children}
    </section>
  );
}
