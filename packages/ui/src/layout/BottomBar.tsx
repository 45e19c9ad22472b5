import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { cx } from '../lib/cx.ts';

interface BottomBarProps {
  /** Colours: `dark` for bars that show totals. */
  variant?: 'light' | 'dark' | undefined;
  /** Sticks to the bottom of its scrolling container instead of the screen. */
  inline?: boolean | undefined;
  /** Wider content, for pages that are wider than a form. */
  wide?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/**
 * Shows the main action at the bottom of the screen, within easy reach of the thumb. CSS variables of the app's frame
 * keep it clear of tab bar and sidebar. Inside an element with `data-bars-scroll`, the bar scrolls with the page on
 * phones held sideways, to save space.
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

/** Height in pixels of the hint or error below a field. */
const underField = 32;

/**
 * Scrolls the page when the bar covers the focused element, for example because the on-screen keyboard has moved the
 * bar up.
 */
function useFocusInView(bar: RefObject<HTMLElement | null>) {
  useEffect(() => {
    function bringUp() {
      const focused = document.activeElement;
      if (!bar.current || !focused || bar.current.contains(focused)) return;
      // A button that was just pressed must not move away from under the pointer.
      if (!focused.matches(':focus-visible')) return;
      // The page's bar doesn't cover the elements of a sheet above the page.
      if (focused.closest('[role=dialog]') !== bar.current.closest('[role=dialog]')) return;

      const page = document.documentElement;
      const covered = innerHeight - bar.current.getBoundingClientRect().top;
      page.style.scrollPaddingBottom = `${covered + underField}px`;
      focused.scrollIntoView({ block: 'nearest' });
      page.style.scrollPaddingBottom = '';
    }
    // Waits for the next frame, when a field that has just appeared is in its final place.
    const follow = () => requestAnimationFrame(bringUp);
    document.addEventListener('focusin', follow);
    // Some fields grow while the user types.
    document.addEventListener('input', follow);
    window.addEventListener('resize', follow);
    return () => {
      document.removeEventListener('focusin', follow);
      document.removeEventListener('input', follow);
      window.removeEventListener('resize', follow);
    };
  }, [bar]);
}
