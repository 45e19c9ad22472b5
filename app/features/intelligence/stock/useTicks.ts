import type { StockCoverageItem } from '@torvi/contracts';
import { useState } from 'react';
import { isSuggested, keyOfItem, purchaseLineOf } from '#features/stock/shared/suggestions.ts';

/** What is ticked to be bought. It stays so whatever the list shows. */
export function useTicks(items: readonly StockCoverageItem[]) {
  const [ticked, setTicked] = useState<ReadonlyMap<string, StockCoverageItem>>(new Map());
  const hasAll = (rows: readonly StockCoverageItem[]) =>
    rows.every((item) => ticked.has(keyOfItem(item)));
  /** Of what was ticked, a new calculation may find that there is enough. */
  function chosenOf(newest: readonly StockCoverageItem[]) {
    const current = new Map(newest.map((item) => [keyOfItem(item), item]));
    return [...ticked].map(([key, item]) => current.get(key) ?? item).filter(isSuggested);
  }
  return {
    chosen: chosenOf(items),
    /** As a new purchase begins with them. */
    lines: (newest = items) =>
      chosenOf(newest).map((item) => purchaseLineOf(item, item.suggestedQty)),
    hasAll,
    /** Ticks all of them, or none when all are. */
    toggle(rows: readonly StockCoverageItem[]) {
      const next = new Map(ticked);
      const isTaken = hasAll(rows);
      for (const item of rows) {
        if (isTaken) next.delete(keyOfItem(item));
        else next.set(keyOfItem(item), item);
      }
      setTicked(next);
    },
    clear: () => setTicked(new Map()),
  };
}

export type Ticks = ReturnType<typeof useTicks>;
