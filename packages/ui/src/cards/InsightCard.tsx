import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { Eyebrow } from './Eyebrow.tsx';

interface InsightCardProps {
  /** Name for screen readers, which also makes the card a landmark. */
  'aria-label'?: string | undefined;
  eyebrow?: ReactNode;
  title: ReactNode;
  icon?: ReactNode;
  action?: ReactNode;
  /** For a card across the whole page: on desktops, its buttons stand beside the text instead of below. */
  wide?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** Shows a finding from the store's data on a dark card. */
export function InsightCard({
  'aria-label': label,
  eyebrow = 'Inteligência',
  title,
  icon,
  action,
  wide,
  className,
  children,
}: InsightCardProps) {
  return (
    <section
      aria-label={label}
      data-theme="dark"
      className={cx(
        'k:ink-glow k:flex k:flex-col k:items-start k:gap-2.5 k:rounded-3xl k:bg-dark k:p-5',
        wide &&
          Boolean(action) &&
          'lg:k:grid lg:k:grid-cols-[minmax(0,1fr)_auto] lg:k:gap-x-8 lg:k:gap-y-1.5',
        className,
      )}
    >
      <Eyebrow>
        <span aria-hidden="true" className="text-accent [&_svg]:size-4">
          {icon ?? <span className="block size-1.5 rounded-full bg-current" />}
        </span>
        {eyebrow}
      </Eyebrow>
      <h2 className="text-heading font-medium">{title}</h2>
      {children && <div className="text-ink-2">{children}</div>}
      {action && (
        <div
          className={cx(
            'mt-auto flex flex-wrap gap-2 pt-1.5',
            wide && 'lg:col-start-2 lg:row-span-3 lg:row-start-1',
          )}
        >
          {action}
        </div>
      )}
    </section>
  );
}
