import { countLabel, maxEmailLength, maxNameLength, truncate } from '@torvi/contracts';
import { isPlaceholder, readPhone } from './readPhone.ts';

/** Contact from a file or address book, checked and ready to be imported as a customer. */
export interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
  /** Text of the phone field when it holds no valid Brazilian number. */
  unreadPhone?: string;
}

/** Contact as written in the file. The preferred phone comes first. */
export interface RawContact {
  name: string;
  phones: string[];
  email: string;
}

export interface ContactFile {
  contacts: Contact[];
  /**
   * Data in the file that isn't imported: the titles of unknown columns, and the number of invalid phones ("2
   * telefones").
   */
  unread: string[];
  /** Set for address books, which also hold people who aren't customers. */
  isAddressBook?: true;
}

const longestUnread = 40;
/** Finds the first e-mail address in texts like "Ana <ana@x.com>; outro@x.com". */
const emailAddress = /[^\s;,:/<>()]+@[^\s;,:/<>()]+/;

/**
 * Picks one valid phone and e-mail for each contact. Drops contacts that have neither a name nor a phone nor an e-mail.
 */
export function normalizeContacts(written: readonly RawContact[]): ContactFile {
  const contacts: Contact[] = [];
  let unreadCount = 0;
  for (const { name, phones, email: writtenEmail } of written) {
    const email = (emailAddress.exec(writtenEmail)?.[0] ?? writtenEmail.trim()).toLowerCase();
    const phone = phones.map(readPhone).find((number) => number !== null) ?? null;
    const unreadPhone = phone === null && phones.find((each) => !isPlaceholder(each));
    if (unreadPhone) unreadCount += 1;
    // A contact without a name gets the phone or e-mail as its name.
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
