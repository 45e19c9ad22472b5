import { cx } from '../lib/cx.ts';

/** Shows a placeholder while content loads. `className` sets its size. */
export function Skeleton({ className }: { className?: string | undefined }) {
  return (
    <span
      aria-hidden="true"
      className={cx(
        'k:relative k:block k:overflow-clip k:rounded-sm k:bg-surface-3 k:opacity-85',
        className,
      )}
    >
      <span className="absolute inset-0 animate-shimmer bg-linear-to-r from-transparent via-surface/60 to-transparent motion-reduce:hidden" />
    </span>
  );
}
