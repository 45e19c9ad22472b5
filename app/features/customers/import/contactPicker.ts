import { type ContactFile, normalizeContacts } from './contact.ts';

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
  const written = picked.map(({ name, tel, email }) => ({
    name: name?.[0] ?? '',
    phones: tel ?? [],
    email: email?.[0] ?? '',
  }));
  return { ...normalizeContacts(written), isAddressBook: true };
}
