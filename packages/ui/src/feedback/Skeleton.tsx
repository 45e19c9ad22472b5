import { cx } from '../lib/cx.ts';

/** Stands where content is about to appear. The class gives it that content's size. */
export function Skeleton({ className }: { className?: string | undefined }) {
  return (
    <span
      aria-hidden="true"
      className={cx('k:block k:animate-pulse k:rounded-sm k:bg-surface-3', className)}
    />
  );
}
