import { nationalDigits } from '@torvi/contracts';

/** A contact of an address book, on its way to become a customer. */
export interface Contact {
  name: string;
  phone: string | null;
  email: string | null;
}

export interface ContactFile {
  contacts: Contact[];
  /** The titles of columns that it has beside them. */
  unread: string[];
  /** People keep more than their customers there. */
  isAddressBook?: true;
}

const longestName = 120;
const longestPhone = 30;
const longestEmail = 254;

/** A contact as the server takes it, named by its phone or e-mail where it has no name. */
export function contactOf(name: string, phone: string, email: string): Contact | undefined {
  const number = onePhone(phone.trim());
  const known = name.trim() || number || email.trim();
  if (!known) return undefined;
  return {
    name: known.slice(0, longestName),
    phone: number,
    email: email.length <= longestEmail ? email.trim().toLowerCase() || null : null,
  };
}

/** What people type where a system demands a phone: "0", "99999-9999". */
const noPhone = /^\d{0,7}$|(\d)\1{7}$/;

/** Several numbers in one field: the first one counts, if it is a number at all. */
function onePhone(phone: string): string | null {
  const [first = ''] = phone.split(/[/;,]/, 1);
  const number = nationalDigits(first);
  return number.length > longestPhone || noPhone.test(number) ? null : number;
}
