import { cx } from '../lib/cx.ts';
import { Skeleton } from './Skeleton.tsx';

interface ListSkeletonProps {
  rows?: number | undefined;
  /** Placeholder for a picture in each row. On by default. */
  avatar?: boolean | undefined;
  label?: string | undefined;
  rowClassName?: string | undefined;
}

/** Shows placeholder rows while a list loads. Belongs on the same card as the real rows. */
export function ListSkeleton({
  rows = 6,
  avatar = true,
  label = 'Carregando',
  rowClassName,
}: ListSkeletonProps) {
  return (
    <div role="status" aria-label={label} className="divide-y divide-line">
      {Array.from({ length: rows }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
        <div key={row} className={cx('flex items-center gap-3 px-4 py-3', rowClassName)}>
          {avatar && <Skeleton className="size-11 shrink-0 rounded-lg" />}
          <span className="grid grow gap-2">
            <Skeleton className="h-3 w-1/2" />
            <Skeleton className="h-2.5 w-1/3" />
          </span>
          <Skeleton className="h-3.5 w-16 shrink-0" />
        </div>
      ))}
    </div>
  );
}
