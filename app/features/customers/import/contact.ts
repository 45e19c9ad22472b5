import { countLabel } from '@torvi/contracts';
import { isPlaceholder, readPhone } from './readPhone.ts';

/** A contact of an address book, on its way to become a customer. */
export interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
}

/** The same as it is written there, with the phones by which it is reached best first. */
export interface WrittenContact {
  name: string;
  phones: string[];
  email: string;
}

export interface ContactFile {
  contacts: Contact[];
  /** What it has beside them: titles of columns, and phones that can't be read. */
  unread: string[];
  /** People keep more than their customers there. */
  isAddressBook?: true;
}

const longestName = 120;
const longestEmail = 254;
const mostNamed = 3;
/** "Ana <ana@x.com>; outro@x.com" */
const emailAddress = /[^\s;,:/<>()]+@[^\s;,:/<>()]+/;

/** The contacts as the server takes them, and the phones that it wouldn't. */
export function contactsOf(written: readonly WrittenContact[]): ContactFile {
  const contacts: Contact[] = [];
  const lost: string[] = [];
  for (const { name, phones, email: writtenEmail } of written) {
    const email = (emailAddress.exec(writtenEmail)?.[0] ?? writtenEmail.trim()).toLowerCase();
    const phone = phones.map(readPhone).find((number) => number !== null) ?? null;
    const unreadable = phone === null && phones.find((each) => !isPlaceholder(each));
    if (unreadable) lost.push(`o telefone ${name && `de ${name} `}(${unreadable})`);
    // Who has no name is called by phone or e-mail.
    const known = name.trim() || phone || email;
    if (!known) continue;
    contacts.push({
      name: known.slice(0, longestName),
      phone,
      email: email.length <= longestEmail ? email || null : null,
    });
  }
  const more = lost.length - mostNamed;
  const unread = lost.slice(0, mostNamed);
  if (more > 0) unread.push(`mais ${countLabel(more, 'telefone', 'telefones')}`);
  return { contacts, unread };
}
