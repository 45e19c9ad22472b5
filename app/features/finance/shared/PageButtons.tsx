/*
 * Turns the totals of a paged list into previous and next buttons around a page counter.
 */
import type { PagedList } from '@torvi/contracts';
import { Button } from '@torvi/ui';

interface PageButtonsProps {
  /**
   * Pages count from 1. On a page past the last one, "next" is disabled but "previous" still
   * works.
   */
  list: Omit<PagedList<unknown>, 'items'>;
  onChange: (page: number) => void;
  previous: string;
  next: string;
}

/** Shows buttons for the previous and next page. Hidden if there is only one page. */
export function PageButtons({ list, onChange, previous, next }: PageButtonsProps) {
  const { page } = list;
  const pages = pageCountOf(list);
  if (pages === 1) return null;
  return (
    <nav
      aria-label="Páginas"
      className="flex items-center justify-between border-t border-line px-2.5 py-2 text-label text-ink-2"
    >
      <Button variant="ghost" size="sm" disabled={page <= 1} onClick={() => onChange(page - 1)}>
        {previous}
      </Button>
      <span className="tabular-nums">
        Página {page} de {pages}
      </span>
      <Button variant="ghost" size="sm" disabled={page >= pages} onClick={() => onChange(page + 1)}>
        {next}
      </Button>
    </nav>
  );
}

/**
 * Rounds up, so 41 items at 20 per page make 3 pages. An empty list counts as one page, which
 * hides the buttons.
 */
export const pageCountOf = ({ total, pageSize }: { total: number; pageSize: number }) =>
  Math.max(1, Math.ceil(total / pageSize));
