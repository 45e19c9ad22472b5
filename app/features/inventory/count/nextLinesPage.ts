import { type InventoryCountItem, type InventoryItemsFilter, nextPage } from '@torvi/contracts';
import type { CountLine, CountLinesPage } from '../api/count.ts';

const belongs: Record<InventoryItemsFilter, (line: InventoryCountItem) => boolean> = {
  all: () => true,
  pending: ({ countedQty }) => countedQty === null,
  counted: ({ countedQty }) => countedQty !== null,
  diff: ({ difference }) => Boolean(difference),
};

interface Counted {
  /** When something was counted here last. */
  lastAt: number;
  /** A line as it is by now. */
  now: (line: CountLine) => InventoryCountItem;
}

/**
 * The page to ask for next. Who counts under "Faltam" shortens the server's list while this one stays as it
 * is: by its number alone, the next page would begin too far down. It is then read again from the start,
 * until there are as many lines here as there.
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
