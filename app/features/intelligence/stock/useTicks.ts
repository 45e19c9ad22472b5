import type { StockCoverageItem } from '@torvi/contracts';
import { useState } from 'react';
import { isSuggested, keyOfItem } from '#features/stock/shared/suggestions.ts';

/** What is ticked to be bought. It stays so whatever the list shows. */
export function useTicks(items: readonly StockCoverageItem[]) {
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const has = (item: StockCoverageItem) => ticked.has(keyOfItem(item));
  const hasAll = (rows: readonly StockCoverageItem[]) => rows.every(has);
  return {
    /** Of what was ticked, a new calculation may find that there is enough. */
    chosen: items.filter((item) => isSuggested(item) && has(item)),
    hasAll,
    /** Ticks all of them, or none when all are. */
    toggle(rows: readonly StockCoverageItem[]) {
      const next = new Set(ticked);
      const isTaken = hasAll(rows);
      for (const key of rows.map(keyOfItem)) isTaken ? next.delete(key) : next.add(key);
      setTicked(next);
    },
    clear: () => setTicked(new Set()),
  };
}

export type Ticks = ReturnType<typeof useTicks>;
