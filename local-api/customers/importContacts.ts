import { randomUUID } from 'node:crypto';
import {
  type ContactsImportReply,
  type contactsImportSchema,
  normalizeSearch,
  normalizeWhatsapp,
  type OutputOf,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { customers, plainCustomer } from './customers.ts';

type Import = OutputOf<typeof contactsImportSchema>;

interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
}

/** Adds contacts of an address book. Those the shop has already are skipped, so that it can be sent again. */
export function importContacts(call: Call<Import>): ContactsImportReply {
  const { db, storeId, body } = call;
  const known = new Set(
    customers.find(db, { companyId: storeId, isListed: true }).flatMap(signsOf),
  );
  let created = 0;
  for (const { name, phone, email } of body.contacts) {
    const contact = { name, phone: normalizeWhatsapp(phone), email: email?.toLowerCase() ?? null };
    const [surest = ''] = signsOf(contact);
    if (body.skipDuplicates && known.has(surest)) continue;
    for (const sign of signsOf(contact)) known.add(sign);
    customers.put(db, {
      ...plainCustomer,
      ...contact,
      id: randomUUID(),
      companyId: storeId,
      source: 'import',
      createdAt: new Date().toISOString(),
    });
    created += 1;
  }
  return { created, skipped: body.contacts.length - created };
}

/** By what someone is recognised, the surest sign first. */
function signsOf({ name, phone, email }: Contact): string[] {
  return [phone, email, normalizeSearch(name)].filter((sign) => sign !== null);
}
