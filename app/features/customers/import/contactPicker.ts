import { type ContactFile, contactOf } from './contact.ts';

/** The device's own address book, which some phones let the browser ask. */
interface ContactPicker {
  select: (
    properties: readonly string[],
    options: { multiple: boolean },
  ) => Promise<{ name?: string[]; tel?: string[]; email?: string[] }[]>;
}

export function getContactPicker(): ContactPicker | undefined {
  return (navigator as Navigator & { contacts?: ContactPicker }).contacts;
}

export async function pickContacts(picker: ContactPicker): Promise<ContactFile> {
  const picked = await picker.select(['name', 'tel', 'email'], { multiple: true });
  const contacts = picked.flatMap(
    ({ name, tel, email }) => contactOf(name?.[0] ?? '', tel?.[0] ?? '', email?.[0] ?? '') ?? [],
  );
  return { contacts, unread: [], isAddressBook: true };
}
