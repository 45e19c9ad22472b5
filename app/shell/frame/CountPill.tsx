import { countText, cx } from '@torvi/ui';

/** Shows the number of pending items, "99+" above 99. The label of the link around it has the exact number. */
export function CountPill({ count, className }: { count: number; className?: string | undefined }) {
  if (count === 0) return null;
  return (
    <span
      aria-hidden="true"
      className={cx(
        'k:h-5 k:min-w-5.5 k:rounded-full k:bg-ink k:px-1.5 k:text-center k:text-[0.75rem]/5 k:font-semibold k:text-bg k:tabular-nums',
        className,
      )}
    >
      {countText(count)}
    </span>
  );
}
