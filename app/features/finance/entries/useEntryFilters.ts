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

/**
 * Reads and changes the filters of the entry list. They are stored in the URL, so that other pages can link to a
 * filtered list.
 */
export function useEntryFilters() {
  const currentMonth = monthOf(useToday());
  const [params, setParams] = useSearchParams();
  const { text, setText, search, clear } = useSearchText(350);

  /**
   * Changes one or more filters. All changes must be in one call: a second call before the next render would discard
   * the first.
   */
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
    /** Removes all filters and returns to the current month. */
    clear: () => clear(...Object.keys(entryParams({})), 'mes', 'status'),
  };
}

export type EntryFilterState = ReturnType<typeof useEntryFilters>;
