import { Card, cx, ListSkeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { loadMorePropsOf } from '../query/usePagedQuery.ts';
import { LoadError } from './LoadError.tsx';
import { LoadMore } from './LoadMore.tsx';
import { useAnnounceResultCount } from './useAnnounceResultCount.ts';

/** What the hooks for lists give, whether the list comes whole or page by page. */
interface ListQuery<Row> {
  data: readonly Row[] | { items: readonly Row[]; total?: number; asked?: string } | undefined;
  error: Error | null;
  isLoadingError: boolean;
  isPlaceholderData: boolean;
  refetch: () => unknown;
}

interface ReadListProps<Row> {
  list: ListQuery<Row> | (ListQuery<Row> & Parameters<typeof loadMorePropsOf>[0]);
  /** For the failure: "Não foi possível carregar os produtos". */
  what: string;
  /** In place of a list without rows. Leave it out where the children draw that too. */
  empty?: ReactNode;
  /** On phones the rows reach the edges of the screen. */
  bleed?: boolean | undefined;
  /** The list lies on a surface already. */
  flush?: boolean | undefined;
  /** In place of the usual one, for lists of another shape. */
  skeleton?: ReactNode;
  /** The next page waits for its button, instead of coming by itself. */
  pagesByButton?: boolean | undefined;
  /** The rows and the surface that they lie on, such as a `ListGroup`. */
  children: (rows: readonly Row[]) => ReactNode;
}

/**
 * A list in whatever state it is: waiting, failed, empty, or there. What is on screen stays while new rows are
 * read, and when that fails. The next pages come by themselves. How much a search has found is also heard, where the
 * list comes page by page.
 */
export function ReadList<Row>({
  list,
  what,
  empty,
  bleed = false,
  flush = false,
  skeleton = <ListSkeleton rows={8} />,
  pagesByButton,
  children,
}: ReadListProps<Row>) {
  const page = list.data && 'items' in list.data ? list.data : undefined;
  useAnnounceResultCount(page?.asked, list.isPlaceholderData ? undefined : page?.total);
  if (list.isLoadingError) {
    return (
      <LoadError
        title={`Não foi possível carregar ${what}`}
        error={list.error}
        onRetry={list.refetch}
        flush={flush}
        className={cx(bleed && 'max-lg:mx-3')}
      />
    );
  }
  if (!list.data) {
    if (flush) return skeleton;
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
      {rows.length === 0 && empty !== undefined ? empty : children(rows)}
      {'fetchNextPage' in list && <LoadMore {...loadMorePropsOf(list)} byButton={pagesByButton} />}
    </div>
  );
}
