import { type InventoryCountItem, type InventoryItemsFilter, nextPage } from '@torvi/contracts';
import type { CountLine, CountLinesPage } from '../api/count.ts';

const belongs: Record<InventoryItemsFilter, (line: InventoryCountItem) => boolean> = {
  all: () => true,
  pending: ({ countedQty }) => countedQty === null,
  counted: ({ countedQty }) => countedQty !== null,
  diff: ({ difference }) => Boolean(difference),
};

interface Counted {
  /** Time of the latest confirmed change to the counts (`performance.now()`). */
  lastAt: number;
  /** Returns the line in its latest confirmed state. */
  now: (line: CountLine) => InventoryCountItem;
}

/**
 * Returns the number of the page to load next. Undefined: all lines are loaded.
 *
 * With a filter such as "Faltam" (not counted yet), counted lines leave the server's list, and the lines after them
 * move up. The next page would then start too late and skip lines. In this case, page 1 is loaded again, until the app
 * has as many matching lines as the server's list.
 */
export function nextLinesPage(
  filter: InventoryItemsFilter,
  pages: readonly CountLinesPage[],
  { lastAt, now }: Counted,
): number | undefined {
  const last = pages.at(-1);
  if (!last) return;
  const following = nextPage(last);
  if (filter === 'all' || (following && lastAt < last.askedAt)) return following;

  const here = new Map<string, boolean>();
  for (const { items } of pages) {
    for (const line of items) here.set(line.id, belongs[filter](now(line)));
  }
  const found = [...here.values()].filter(Boolean).length;
  return found < last.total ? 1 : undefined;
}
