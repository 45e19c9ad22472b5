import { type ContactsImportReply, maxImportedContacts } from '@torvi/contracts';
import type { Contact } from './contact.ts';

interface ImportRun extends ContactsImportReply {
  /** Contacts that were not imported because a request failed. */
  left: readonly Contact[];
  failure?: unknown;
}

/**
 * Imports contacts in batches and stops at the first failure. The remaining contacts are returned in `left`, so that
 * the user can try again.
 */
export async function importInBatches(
  contacts: readonly Contact[],
  send: (batch: Contact[]) => Promise<ContactsImportReply>,
): Promise<ImportRun> {
  const sum = { created: 0, skipped: 0 };
  for (let at = 0; at < contacts.length; at += maxImportedContacts) {
    try {
      const batch = contacts.slice(at, at + maxImportedContacts);
      const { created, skipped } = await send(batch.map(({ unreadPhone, ...known }) => known));
      sum.created += created;
      sum.skipped += skipped;
    } catch (failure) {
      return { ...sum, left: contacts.slice(at), failure };
    }
  }
  return { ...sum, left: [] };
}
