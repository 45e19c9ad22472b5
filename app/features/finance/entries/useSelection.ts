import type { FinanceEntry } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';

/** More the server doesn't change at once. */
export const maxSelection = 200;

/** The entries that are marked. It ends when others are shown, which `shown` tells. */
export function useSelection(entries: readonly FinanceEntry[], shown: string) {
  const none = { shown, ids: new Set<string>(), isOn: false };
  const [state, setState] = useState(none);
  const { ids, isOn } = state.shown === shown ? state : none;
  const mark = (marked: Iterable<string>) => setState({ shown, ids: new Set(marked), isOn });

  const selectable = entries.slice(0, maxSelection);
  const isAll = selectable.length > 0 && selectable.every(({ id }) => ids.has(id));

  function toggle(id: string) {
    if (ids.has(id)) return mark([...ids].filter((other) => other !== id));
    if (ids.size < maxSelection) return mark([...ids, id]);
    toast.error(`Selecione no máximo ${maxSelection} lançamentos por vez.`);
  }

  return {
    selected: entries.filter(({ id }) => ids.has(id)),
    has: (id: string) => ids.has(id),
    toggle,
    isAll,
    toggleAll: () => mark(isAll ? [] : selectable.map(({ id }) => id)),
    /** On phones the boxes appear only when they are asked for. */
    isOn: isOn || ids.size > 0,
    start: () => setState({ shown, ids: new Set(), isOn: true }),
    clear: () => setState(none),
  };
}

export type EntrySelection = ReturnType<typeof useSelection>;
