import { digitsOnly, normalizeWhatsapp } from '@torvi/contracts';
import { decodeSheetText } from '#core/sheets/csv.ts';
import type { Contact, ContactFile } from './contact.ts';
import { readContactsCsv } from './readContactsCsv.ts';
import { readVcards } from './readVcards.ts';

export async function readContactsFile(file: File): Promise<ContactFile> {
  const text = decodeSheetText(new Uint8Array(await file.arrayBuffer()));
  const isVcard = /\.vcf$/i.test(file.name) || /BEGIN:VCARD/i.test(text.slice(0, 2_000));
  if (!isVcard) return readContactsCsv(text);
  return { contacts: readVcards(text), unread: [], isAddressBook: true };
}

/** Of several contacts with the same phone or e-mail the first one stays. */
export function withoutRepeats(contacts: readonly Contact[]): Contact[] {
  const seen = new Set<string>();
  return contacts.filter(({ phone, email }) => {
    const keys = [
      phone && `p:${normalizeWhatsapp(phone) ?? digitsOnly(phone)}`,
      email && `e:${email}`,
    ].filter((key) => typeof key === 'string' && key !== '');
    if (keys.some((key) => seen.has(String(key)))) return false;
    for (const key of keys) seen.add(String(key));
    return true;
  });
}
