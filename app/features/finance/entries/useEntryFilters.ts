import { monthOf } from '@torvi/contracts';
import { useSearchParams } from 'react-router';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { useToday } from '#core/session/useToday.ts';
import {
  type EntryFilters,
  entryParams,
  parseEntryFilters,
  writeEntryFilters,
} from '../shared/entryFilters.ts';

/** What the entries are narrowed down to. It lives in the address, so that other screens can link to it. */
export function useEntryFilters() {
  const currentMonth = monthOf(useToday());
  const [params, setParams] = useSearchParams();
  const { text, setText, search, clear } = useSearchText(350);

  /** Everything that changes together goes into one call: calls in a row would undo each other. */
  function change(changes: Partial<EntryFilters>) {
    setParams(
      (current) => {
        const filters = { ...parseEntryFilters(current, currentMonth), ...changes };
        return writeEntryFilters(filters, currentMonth, current);
      },
      { replace: true },
    );
  }

  return {
    values: { ...parseEntryFilters(params, currentMonth), q: search },
    currentMonth,
    change,
    text,
    setText,
    /** Back to all entries of this month. */
    clear: () => clear(...Object.keys(entryParams({})), 'mes', 'status'),
  };
}

export type EntryFilterState = ReturnType<typeof useEntryFilters>;
