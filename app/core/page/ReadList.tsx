import { Card, cx, ListSkeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { loadMorePropsOf } from '../query/usePagedQuery.ts';
import { LoadError } from './LoadError.tsx';
import { LoadMore } from './LoadMore.tsx';
import { useAnnounceResultCount } from './useAnnounceResultCount.ts';

/** Result of a list query: the whole list, or its pages loaded so far. */
interface ListQuery<Row> {
  data:
    | readonly Row[]
    | { items: readonly Row[]; total?: number; isSimilar?: boolean; asked?: string }
    | undefined;
  error: Error | null;
  isLoadingError: boolean;
  isPlaceholderData: boolean;
  refetch: () => unknown;
}

interface ReadListProps<Row> {
  list: ListQuery<Row> | (ListQuery<Row> & Parameters<typeof loadMorePropsOf>[0]);
  /** Name of the list for the error message: "os produtos" gives "Não foi possível carregar os produtos". */
  what: string;
  /** Content to show in place of an empty list. Absent: `children` also renders the empty list. */
  empty?: ReactNode;
  /** Buttons to offer if a search has only found records with similar words. */
  similarActions?: ReactNode;
  /** Whether the list reaches the edges of the screen on phones. */
  bleed?: boolean | undefined;
  /** Whether the list is already inside a card. */
  flush?: boolean | undefined;
  /** Placeholder while the list loads. Absent: a list of 8 rows. */
  skeleton?: ReactNode;
  /** Whether further pages load only when the user presses a button. */
  pagesByButton?: boolean | undefined;
  /** Renders the rows, with the card around them, such as a `ListGroup`. */
  children: (rows: readonly Row[]) => ReactNode;
}

/**
 * Shows a list. In its place, shows a placeholder while the list loads, an error, or a message that the list is empty.
 * Rows stay on screen while newer ones load, even if loading fails. Further pages load automatically. If the list loads
 * in pages, screen readers announce how many results a search has found.
 */
export function ReadList<Row>({
  list,
  what,
  empty,
  similarActions,
  bleed = false,
  flush = false,
  skeleton = <ListSkeleton rows={8} />,
  pagesByButton,
  children,
}: ReadListProps<Row>) {
  const page = list.data && 'items' in list.data ? list.data : undefined;
  const count = list.isPlaceholderData ? undefined : page?.total;
  useAnnounceResultCount(page?.asked, count, page?.isSimilar);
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
        // The list fades only after 300 ms. Most responses arrive earlier, and a fade for such a short time would look
        // like a flicker.
        list.isPlaceholderData && 'opacity-60 delay-300',
      )}
    >
      {page?.isSimilar && rows.length > 0 && (
        <div
          className={cx(
            'flex flex-wrap items-center gap-x-4 gap-y-2 pb-3 text-label text-ink-2',
            (bleed || flush) && 'max-lg:px-4',
          )}
        >
          Resultados parecidos:
          {similarActions}
        </div>
      )}
      {rows.length === 0 && empty !== undefined ? empty : children(rows)}
      {'fetchNextPage' in list && <LoadMore {...loadMorePropsOf(list)} byButton={pagesByButton} />}
    </div>
  );
}
