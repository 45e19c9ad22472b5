/*
 * Draws a faint ring with a quarter arc spinning over it in the current text colour, hidden from
 * screen readers, so the control around it must announce the busy state itself.
 */
import { cx } from '../lib/cx.ts';

export function Spinner({ className }: { className?: string | undefined }) {
  return (
    <svg
      viewBox="0 0 20 20"
      fill="none"
      stroke="currentColor"
      strokeWidth="2.5"
      className={cx('k:size-5 k:shrink-0 k:animate-spin', className)}
      aria-hidden="true"
    >
      <circle cx="10" cy="10" r="8" opacity="0.28" />
      <path d="M10 2a8 8 0 0 1 8 8" strokeLinecap="round" />
    </svg>
  );
}
