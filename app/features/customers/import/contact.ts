import { countLabel, maxEmailLength, maxNameLength, truncate } from '@torvi/contracts';
import { isPlaceholder, readPhone } from './readPhone.ts';

/** A contact of an address book, on its way to become a customer. */
export interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
  /** What stands there in place of a phone, and can't be called from here. */
  unreadPhone?: string;
}

/** A contact as its file writes it, with the phones by which it is reached best first. */
export interface RawContact {
  name: string;
  phones: string[];
  email: string;
}

export interface ContactFile {
  contacts: Contact[];
  /** What it has beside them: titles of columns, and how many phones that can't be read. */
  unread: string[];
  /** People keep more than their customers there. */
  isAddressBook?: true;
}

const longestUnread = 40;
/** "Ana <ana@x.com>; outro@x.com" */
const emailAddress = /[^\s;,:/<>()]+@[^\s;,:/<>()]+/;

/** The contacts as the server takes them. */
export function normalizeContacts(written: readonly RawContact[]): ContactFile {
  const contacts: Contact[] = [];
  let unreadCount = 0;
  for (const { name, phones, email: writtenEmail } of written) {
    const email = (emailAddress.exec(writtenEmail)?.[0] ?? writtenEmail.trim()).toLowerCase();
    const phone = phones.map(readPhone).find((number) => number !== null) ?? null;
    const unreadPhone = phone === null && phones.find((each) => !isPlaceholder(each));
    if (unreadPhone) unreadCount += 1;
    // Who has no name is called by phone or e-mail.
    const known = name.trim() || phone || email;
    if (!known) continue;
    contacts.push({
      name: known.slice(0, maxNameLength),
      phone,
      email: email.length <= maxEmailLength ? email || null : null,
      ...(unreadPhone && { unreadPhone: truncate(unreadPhone, longestUnread) }),
    });
  }
  const unread = unreadCount > 0 ? [countLabel(unreadCount, 'telefone', 'telefones')] : [];
  return { contacts, unread };
}
