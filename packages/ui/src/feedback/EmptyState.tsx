import { type ReactNode, useEffect } from 'react';
import { IconTile } from '../identity/IconTile.tsx';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { announceToScreenReader } from './announceToScreenReader.ts';

interface EmptyStateProps {
  illustration?: ReactNode;
  /** Icon above the title, shown only without an `illustration`. */
  icon?: ReactNode;
  title: ReactNode;
  /** Set when content failed to load: screen readers then announce the title. */
  isFailure?: boolean | undefined;
  description?: ReactNode;
  actions?: ReactNode;
  compact?: boolean | undefined;
  className?: string | undefined;
}

/** Shows that a list is empty or that something went wrong, and what the user can do. */
export function EmptyState({
  illustration,
  icon,
  title,
  isFailure = false,
  description,
  actions,
  compact,
  className,
}: EmptyStateProps) {
  const news = isFailure && typeof title === 'string' && title;
  useEffect(() => (news ? announceToScreenReader(news) : undefined), [news]);
  return (
    <div
      className={cx(
        'k:mx-auto k:flex k:max-w-empty k:animate-appear k:flex-col k:items-center k:px-4 k:text-center k:wrap-anywhere',
        compact ? 'k:py-6' : 'k:py-12',
        className,
      )}
    >
      {illustration && <div className={cx('mb-4', compact ? 'w-32' : 'w-44')}>{illustration}</div>}
      {!illustration && icon && <IconTile className="mb-4">{icon}</IconTile>}
      <h2 className={cx('font-semibold text-balance', compact ? 'text-title' : 'text-heading')}>
        {title}
      </h2>
      {description && (
        <p className="mt-1 text-balance text-ink-2">{unbrokenFigures(description)}</p>
      )}
      {actions && (
        <div className="mt-5 flex w-full flex-col gap-2 empty:hidden sm:w-auto sm:flex-row sm:justify-center">
          {actions}
        </div>
      )}
    </div>
  );
}
