import type { ProductCategory } from '@torvi/contracts';
import { moveItem } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { categoriesInOrder, useCategoryMutations } from '../api/categories.ts';

/** Time in milliseconds between the last move and the request that saves the new order. */
const pauseMs = 500;

/** Returns the categories in the order chosen by the user, and a function that moves a category. */
export function useCategoryOrder(saved: readonly ProductCategory[]) {
  const { reorder } = useCategoryMutations();
  // New sequence that isn't saved yet. Null: none. Kept separately, because a list loaded meanwhile still has the old
  // sequence.
  const [order, setOrder] = useState<readonly string[] | null>(null);
  const unsaved = useRef<readonly string[]>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const categories = order ? categoriesInOrder(saved, order) : saved;

  function save() {
    clearTimeout(timer.current);
    const ids = unsaved.current;
    unsaved.current = null;
    if (!ids) return;
    reorder.mutate(ids, {
      onSettled: () => setOrder((current) => (current === ids ? null : current)),
    });
  }

  function move(from: number, to: number) {
    if (to === from || to < 0 || to >= categories.length) return;
    const ids = moveItem(categories, from, to).map(({ id }) => id);
    setOrder(ids);
    unsaved.current = ids;
    clearTimeout(timer.current);
    timer.current = setTimeout(save, pauseMs);
  }

  const saveOnLeaving = useEffectEvent(save);
  useEffect(() => () => saveOnLeaving(), []);

  return { categories, move };
}
