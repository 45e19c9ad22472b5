import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { entries, type StoredEntry } from './entries.ts';

/** Deletes an entry and logs it. */
export function deleteEntry(call: Call, entry: StoredEntry) {
  entries.remove(call.db, entry.id);
  log(call, 'finance_entry.deleted', { before: entry, facts: entryFacts(entry) });
}

/**
 * Returns what the activity log says about a new or deleted entry: whether it is income or an expense, and if it is
 * paid, the day and the account whose balance changes.
 */
export const entryFacts = ({ type, paidOn, accountId }: StoredEntry) => ({
  type,
  ...(paidOn && { paidOn, accountId }),
});
