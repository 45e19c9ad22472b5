import { randomUUID } from 'node:crypto';
import {
  type ContactsImportReply,
  type contactsImportSchema,
  normalizeSearch,
  normalizeWhatsapp,
  type OutputOf,
  phoneKey,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { customers, plainCustomer } from './customers.ts';

type Import = OutputOf<typeof contactsImportSchema>;

interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
}

/**
 * Adds the contacts of an address book as customers. With `skipDuplicates`, contacts that the store already has are
 * skipped, so the same address book can be imported again.
 */
export function importContacts(call: Call<Import>): ContactsImportReply {
  const { db, storeId, body } = call;
  const shopHas = customers.find(db, { companyId: storeId, isListed: true });
  const known = new Set(shopHas.flatMap(signsOf));
  // Contacts without phone and e-mail are compared by name, but only with customers that were saved before this import.
  // Two contacts of the same name in one import may be different people.
  const knownByName = new Set(shopHas.filter(isNameOnly).map(({ name }) => normalizeSearch(name)));
  let created = 0;
  for (const { name, phone, email } of body.contacts) {
    const contact = { name, phone: normalizeWhatsapp(phone), email: email?.toLowerCase() ?? null };
    const isKnown = isNameOnly(contact)
      ? knownByName.has(normalizeSearch(name))
      : signsOf(contact).some((sign) => known.has(sign));
    if (body.skipDuplicates && isKnown) continue;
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

/** Returns the contact's phone and e-mail. A contact with the same phone or e-mail as a customer is a duplicate. */
function signsOf({ phone, email }: Contact): string[] {
  return [phone && phoneKey(phone), email].filter((sign) => sign !== null);
}

const isNameOnly = (contact: Contact) => signsOf(contact).length === 0;
