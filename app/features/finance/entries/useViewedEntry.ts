import type { EntryType, FinanceEntry } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useEntry } from '../api/entries.ts';
import { useUrlAction } from '../shared/useUrlAction.ts';

/** Returns the entry to show in detail: the one opened from the list, or the one in the URL (`?lancamento=`). */
export function useViewedEntry(listed: readonly FinanceEntry[]) {
  const [params, change] = useQueryParams();
  const linkedId = params.get('lancamento');
  const linked = useEntry(linkedId);
  const [opened, setOpened] = useState<FinanceEntry | null>(null);

  function close() {
    setOpened(null);
    if (linkedId !== null) change({ lancamento: null });
  }

  const tellFailure = useEffectEvent((failure: Error) => {
    toast.error(errorMessage(failure));
    close();
  });
  const failure = linked.isLoadingError ? linked.error : null;
  useEffect(() => {
    if (failure) tellFailure(failure);
  }, [failure]);

  const entry = opened ?? linked.data ?? null;
  return {
    // Prefers the entry in the list, since the list reloads after every change.
    entry: listed.find(({ id }) => id === entry?.id) ?? entry,
    open: setOpened,
    close,
  };
}

/** Opens the form for a new entry if the URL asks for it: `?novo=receita` or `?novo=despesa`. */
export function useNewEntryFromUrl(open: (type: EntryType) => void) {
  useUrlAction('novo', (asked) => open(asked === 'receita' ? 'income' : 'expense'));
}
