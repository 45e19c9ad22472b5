import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

export interface BottomBarProps {
  /** `dark` for the money of this moment. */
  variant?: 'light' | 'dark' | undefined;
  /** Sticks to the foot of its own scrolling container instead of the screen's. */
  inline?: boolean | undefined;
  /** For pages whose columns are wider than a form's. */
  wide?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** The main action, always at the thumb. The shell's variables keep it clear of tabs and sidebar. */
export function BottomBar({
  variant = 'light',
  inline,
  wide,
  className,
  children,
}: BottomBarProps) {
  const isDark = variant === 'dark';
  return (
    <div
      data-theme={isDark ? 'dark' : undefined}
      className={cx(
        'k:z-bar k:border-t k:px-4 k:pt-2.5 sm:k:px-6',
        isDark
          ? 'k:border-dark-line k:bg-dark'
          : 'k:border-line k:bg-glass k:shadow-float k:backdrop-blur-md',
        inline
          ? 'k:sticky k:bottom-0 k:pb-[calc(0.625rem+env(safe-area-inset-bottom))]'
          : 'k:fixed k:inset-x-0 k:bottom-(--bottom-nav-offset,0px) k:animate-slide-up k:pb-[calc(0.625rem+var(--bottom-nav-safe,env(safe-area-inset-bottom)))] lg:k:left-(--sidebar-width,0px)',
        className,
      )}
    >
      <div className={cx('mx-auto flex items-center gap-2.5', wide ? 'max-w-276' : 'max-w-256')}>
        {children}
      </div>
    </div>
  );
}
