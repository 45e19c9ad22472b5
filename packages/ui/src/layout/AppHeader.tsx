import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface AppHeaderProps {
  /** Back or menu button. */
  left?: ReactNode;
  /** Title of the page. A string is rendered as its `<h1>`. */
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Buttons for the page's actions. */
  right?: ReactNode;
  variant?: 'dark' | 'light' | undefined;
  className?: string | undefined;
  /** Content below the title, such as tabs, filters or a search field. */
  children?: ReactNode;
}

/** Shows the header of a page. Stays at the top while the page scrolls, and leaves room for the phone's status bar. */
export function AppHeader({
  left,
  title,
  subtitle,
  right,
  variant = 'dark',
  className,
  children,
}: AppHeaderProps) {
  const isDark = variant === 'dark';
  return (
    <header
      data-theme={isDark ? 'dark' : undefined}
      className={cx(
        'k:sticky k:top-0 k:z-header k:flow-root short:k:relative k:pt-[env(safe-area-inset-top)]',
        isDark ? 'k:bg-dark' : 'k:border-b k:border-line k:bg-glass k:backdrop-blur-md',
        className,
      )}
    >
      <div className="flex min-h-14 items-center gap-1 px-2 sm:px-4">
        {left || <span className="w-1" />}
        <div className="min-w-0 grow py-1.5">
          {typeof title === 'string' ? (
            <h1 className="cut text-title font-semibold">{title}</h1>
          ) : (
            title
          )}
          {subtitle && <div className="cut text-caption text-ink-3">{subtitle}</div>}
        </div>
        {right && <div className="flex shrink-0 items-center gap-1">{right}</div>}
      </div>
      {children}
    </header>
  );
}
