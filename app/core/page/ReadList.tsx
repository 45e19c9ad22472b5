import { Card, cx, ListSkeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { nextPageOf } from '../query/usePagedQuery.ts';
import { LoadError } from './LoadError.tsx';
import { LoadMore } from './LoadMore.tsx';

/** What the hooks for lists give, whether the list comes whole or page by page. */
interface ListQuery<Row> {
  data: readonly Row[] | { items: readonly Row[] } | undefined;
  error: Error | null;
  isPending: boolean;
  isLoadingError: boolean;
  isPlaceholderData: boolean;
  refetch: () => unknown;
}

interface ReadListProps<Row> {
  list: ListQuery<Row> | (ListQuery<Row> & Parameters<typeof nextPageOf>[0]);
  /** For the failure: "Não foi possível carregar os produtos". */
  what: string;
  /** In place of a list without rows. */
  empty: ReactNode;
  /** On phones the rows reach the edges of the screen. */
  bleed?: boolean | undefined;
  /** The list lies on a surface already. */
  flush?: boolean | undefined;
  /** In place of the usual one, for lists of another shape. */
  skeleton?: ReactNode;
  children: (rows: readonly Row[]) => ReactNode;
}

/**
 * A list in whatever state it is: waiting, failed, empty, or there. What is on screen stays while new rows are
 * read, and when that fails. The next pages come by themselves.
 */
export function ReadList<Row>({
  list,
  what,
  empty,
  bleed = false,
  flush = false,
  skeleton = <ListSkeleton rows={8} />,
  children,
}: ReadListProps<Row>) {
  if (list.isLoadingError) {
    return (
      <div className={cx(bleed && 'max-lg:px-3')}>
        <LoadError
          title={`Não foi possível carregar ${what}`}
          error={list.error}
          onRetry={list.refetch}
        />
      </div>
    );
  }
  if (!list.data && flush) return skeleton;
  if (!list.data) {
    return <Card className={cx(bleed && 'max-lg:rounded-none max-lg:border-x-0')}>{skeleton}</Card>;
  }

  const rows = 'items' in list.data ? list.data.items : list.data;
  return (
    <div
      aria-busy={list.isPlaceholderData}
      className={cx(
        'transition-opacity duration-base',
        // Most answers come before the eye would notice a change.
        list.isPlaceholderData && 'opacity-60 delay-300',
      )}
    >
      {rows.length === 0 ? empty : children(rows)}
      {'fetchNextPage' in list && <LoadMore {...nextPageOf(list)} />}
    </div>
  );
}
