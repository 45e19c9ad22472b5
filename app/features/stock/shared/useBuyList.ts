import type { StockCoverageItem } from '@torvi/contracts';
import { useState } from 'react';
import { isSuggested, keyOfItem, purchaseLineOf } from './suggestions.ts';

/** What someone picks to buy, in the order in which it was picked. It stays so whatever the list shows. */
export function useBuyList(items: readonly StockCoverageItem[]) {
  const [picked, setPicked] = useState<ReadonlyMap<string, StockCoverageItem>>(new Map());
  /** Typed quantities stay when an item is taken out, in case it comes back. */
  const [typed, setTyped] = useState<ReadonlyMap<string, number>>(new Map());

  /** The newest suggestion counts, also for what was picked before. What somebody else has ordered since is left out. */
  function chosenOf(newest: readonly StockCoverageItem[]) {
    const current = new Map(newest.map((item) => [keyOfItem(item), item]));
    return [...picked].flatMap(([key, item]) => {
      const now = current.get(key) ?? item;
      return isSuggested(item) && !isSuggested(now) && !typed.has(key) ? [] : [now];
    });
  }
  const chosen = chosenOf(items);
  const chosenKeys = new Set(chosen.map(keyOfItem));
  const has = (...rows: readonly StockCoverageItem[]) =>
    rows.every((item) => chosenKeys.has(keyOfItem(item)));

  const quantityOf = (item: StockCoverageItem) =>
    typed.get(keyOfItem(item)) ?? (item.suggestedQty || 1);

  return {
    chosen,
    quantityOf,
    has,
    /** Picks all of them, or takes them out when all are in. */
    toggle(...rows: readonly StockCoverageItem[]) {
      const next = new Map(picked);
      const areIn = has(...rows);
      for (const item of rows) {
        if (areIn) next.delete(keyOfItem(item));
        else next.set(keyOfItem(item), item);
      }
      setPicked(next);
    },
    pickOnly: (wanted: readonly StockCoverageItem[]) =>
      setPicked(new Map(wanted.map((item) => [keyOfItem(item), item]))),
    clear: () => setPicked(new Map()),
    setQuantity: (item: StockCoverageItem, quantity: number) =>
      setTyped(new Map(typed).set(keyOfItem(item), quantity)),
    /** As a new purchase begins with them. */
    lines: (newest = items) =>
      chosenOf(newest).map((item) => purchaseLineOf(item, quantityOf(item))),
  };
}

export type BuyList = ReturnType<typeof useBuyList>;
