import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { entries, type StoredEntry } from './entries.ts';

/** Deletes an entry and logs it. For a paid entry, the log also names the account whose balance changes. */
export function deleteEntry(call: Call, entry: StoredEntry) {
  const { id, paidOn, accountId } = entry;
  entries.remove(call.db, id);
  const facts = paidOn ? { paidOn, accountId } : {};
  log(call, 'finance_entry.deleted', { before: entry, facts });
}
