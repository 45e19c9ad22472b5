import { type ContactFile, normalizeContacts } from './contact.ts';

/** Contact Picker API, which lets the user choose from the phone's address book. Few browsers have it. */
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
