import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { cx } from '../lib/cx.ts';

interface BottomBarProps {
  /** `dark` for the money of this moment. */
  variant?: 'light' | 'dark' | undefined;
  /** Sticks to the foot of its own scrolling container instead of the screen's. */
  inline?: boolean | undefined;
  /** For pages whose columns are wider than a form's. */
  wide?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/**
 * The main action, always at the thumb. The shell's variables keep it clear of tabs and sidebar. Inside of
 * `data-bars-scroll` it leaves its room to the page on phones held sideways.
 */
export function BottomBar({
  variant = 'light',
  inline,
  wide,
  className,
  children,
}: BottomBarProps) {
  const isDark = variant === 'dark';
  const bar = useRef<HTMLDivElement>(null);
  useFocusInView(bar);
  return (
    <div
      ref={bar}
      data-theme={isDark ? 'dark' : undefined}
      className={cx(
        'k:z-bar k:border-t k:px-4 k:pt-2.5 sm:k:px-6',
        isDark
          ? 'k:border-dark-line k:bg-dark'
          : 'k:border-line k:bg-glass k:shadow-float k:backdrop-blur-md',
        inline
          ? 'k:sticky k:bottom-0 k:pb-[calc(0.625rem+env(safe-area-inset-bottom))]'
          : 'k:fixed k:inset-x-0 k:bottom-(--bottom-nav-offset,0px) k:animate-slide-up k:pb-[calc(0.625rem+var(--bottom-nav-safe,env(safe-area-inset-bottom)))] lg:k:left-(--sidebar-width,0px) flattest:k:static in-data-bars-scroll:flat:k:static',
        className,
      )}
    >
      <div className={cx('mx-auto flex items-center gap-2.5', wide ? 'max-w-276' : 'max-w-256')}>
        {children}
      </div>
    </div>
  );
}

/** Room for the hint or the error under a field, in pixels. */
const underField = 32;

/** What gets the focus comes out from under the bar, also when the on-screen keyboard raises the bar. */
function useFocusInView(bar: RefObject<HTMLElement | null>) {
  useEffect(() => {
    function bringUp() {
      const focused = document.activeElement;
      if (!bar.current || !focused || bar.current.contains(focused)) return;
      // A button under the pointer stays there, or the press would miss it.
      if (!focused.matches(':focus-visible')) return;
      // A sheet over the page has nothing under the page's bar.
      if (focused.closest('[role=dialog]') !== bar.current.closest('[role=dialog]')) return;

      const page = document.documentElement;
      const covered = innerHeight - bar.current.getBoundingClientRect().top;
      page.style.scrollPaddingBottom = `${covered + underField}px`;
      focused.scrollIntoView({ block: 'nearest' });
      page.style.scrollPaddingBottom = '';
    }
    // A field that has just appeared gets its place first.
    const follow = () => requestAnimationFrame(bringUp);
    document.addEventListener('focusin', follow);
    // Some fields grow with what is typed.
    document.addEventListener('input', follow);
    window.addEventListener('resize', follow);
    return () => {
      document.removeEventListener('focusin', follow);
      document.removeEventListener('input', follow);
      window.removeEventListener('resize', follow);
    };
  }, [bar]);
}
