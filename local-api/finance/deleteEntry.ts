import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { entries, entryFacts, type StoredEntry } from './entries.ts';

/** Deletes an entry and logs it. */
export function deleteEntry(call: Call, entry: StoredEntry) {
  entries.remove(call.db, entry.id);
  log(call, 'finance_entry.deleted', { before: entry, facts: entryFacts(entry) });
}
