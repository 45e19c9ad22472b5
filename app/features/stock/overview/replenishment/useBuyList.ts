import type { StockCoverageItem } from '@torvi/contracts';
import { useState } from 'react';
import { keyOfItem, purchaseLineOf } from '../../shared/suggestions.ts';

/** What someone picks to buy, in the order in which it was picked. */
export function useBuyList(items: readonly StockCoverageItem[]) {
  const [picked, setPicked] = useState<ReadonlyMap<string, StockCoverageItem>>(new Map());
  /** They stay when an item is taken out, in case it comes back. */
  const [typed, setTyped] = useState<ReadonlyMap<string, number>>(new Map());

  // After a new calculation the newest suggestion counts, also for what was picked before.
  const current = new Map(items.map((item) => [keyOfItem(item), item]));
  const chosen = [...picked].map(([key, item]) => current.get(key) ?? item);

  const quantityOf = (item: StockCoverageItem) =>
    typed.get(keyOfItem(item)) ?? Math.max(1, item.suggestedQty);

  return {
    chosen,
    quantityOf,
    has: (item: StockCoverageItem) => picked.has(keyOfItem(item)),
    toggle(item: StockCoverageItem) {
      const next = new Map(picked);
      if (!next.delete(keyOfItem(item))) next.set(keyOfItem(item), item);
      setPicked(next);
    },
    pickOnly: (wanted: readonly StockCoverageItem[]) =>
      setPicked(new Map(wanted.map((item) => [keyOfItem(item), item]))),
    clear: () => setPicked(new Map()),
    setQuantity: (item: StockCoverageItem, quantity: number) =>
      setTyped(new Map(typed).set(keyOfItem(item), quantity)),
    /** As a new purchase begins with them. */
    lines: () => chosen.map((item) => purchaseLineOf(item, quantityOf(item))),
  };
}

export type BuyList = ReturnType<typeof useBuyList>;
