/*
 * Renders a `<kbd>` element styled as a key cap. Its minimum width equals its height, so a single
 * letter such as "T" gets a square cap, while "Ctrl" widens it.
 */
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface KbdProps {
  className?: string | undefined;
  children: ReactNode;
}

/** Shows the name of a keyboard key, such as "Ctrl". */
export function Kbd({ className, children }: KbdProps) {
  return (
    <kbd
      className={cx(
        'k:inline-grid k:h-5 k:min-w-5 k:place-items-center k:rounded-xs k:border k:border-b-2 k:border-line-strong k:bg-surface k:px-1 k:font-mono k:text-micro k:leading-none k:font-medium k:tracking-normal k:text-ink-2',
        className,
      )}
    >
      {children}
    </kbd>
  );
}
