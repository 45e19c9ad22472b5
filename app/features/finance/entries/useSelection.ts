import { type FinanceEntry, maxEntriesAtOnce } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';

interface Marked {
  asked: string;
  ids: ReadonlySet<string>;
  last?: string | undefined;
  isOn: boolean;
}

/**
 * Keeps track of the selected entries. `asked` identifies the query of the list: when it changes, the selection is
 * cleared.
 */
export function useSelection(entries: readonly FinanceEntry[], asked: string) {
  const none: Marked = { asked, ids: new Set(), isOn: false };
  const [state, setState] = useState(none);
  if (state.asked !== asked) setState(none);
  const { ids, isOn } = state;
  const mark = (marked: readonly FinanceEntry[], last?: FinanceEntry) =>
    setState({ asked, ids: new Set(marked.map(({ id }) => id)), last: last?.id, isOn });

  // Ignores selected entries that have left the list, for example because they were paid or deleted.
  const selected = entries.filter(({ id }) => ids.has(id));
  const selectable = entries.slice(0, maxEntriesAtOnce);
  const isAll = selectable.length > 0 && selectable.every(({ id }) => ids.has(id));

  function toggle(entry: FinanceEntry) {
    const others = selected.filter(({ id }) => id !== entry.id);
    if (ids.has(entry.id)) mark(others, entry);
    else if (selected.length < maxEntriesAtOnce) mark([...selected, entry], entry);
    else toast.error(`Selecione no máximo ${maxEntriesAtOnce} lançamentos por vez.`);
  }

  return {
    selected,
    has: ({ id }: FinanceEntry) => ids.has(id),
    /** Entry whose checkbox was pressed last. Undefined: the entry has left the list, or all were selected at once. */
    last: entries.find(({ id }) => id === state.last),
    toggle,
    isAll,
    toggleAll: () => mark(isAll ? [] : selectable),
    /** Whether phones show the checkboxes. They are hidden until the user wants to select entries. */
    isOn: isOn || selected.length > 0,
    start: () => setState({ ...none, isOn: true }),
    clear: () => setState(none),
  };
}

export type EntrySelection = ReturnType<typeof useSelection>;
