import type { StockCoverageItem } from '@torvi/contracts';
import { useState } from 'react';
import { isSuggested, keyOfItem, purchaseLineOf } from './suggestions.ts';

/**
 * Holds the items that the user has picked for a purchase, in the order of picking. They stay picked when the list
 * shows other items.
 */
export function useBuyList(items: readonly StockCoverageItem[]) {
  const [picked, setPicked] = useState<ReadonlyMap<string, StockCoverageItem>>(new Map());
  /** Typed quantities, by item. They are kept when an item is removed, in case the user picks it again. */
  const [typed, setTyped] = useState<ReadonlyMap<string, number>>(new Map());

  /**
   * Returns the picked items with their latest suggestions. Items that no longer need to be bought are left out, unless
   * their quantity was typed.
   */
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
    /** Picks all given items. If all are picked already, removes them. */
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
    /** Returns the picked items as lines of a new purchase. */
    lines: (newest = items) =>
      chosenOf(newest).map((item) => purchaseLineOf(item, quantityOf(item))),
  };
}

export type BuyList = ReturnType<typeof useBuyList>;
