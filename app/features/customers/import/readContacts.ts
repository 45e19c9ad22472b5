import { digitsOnly, normalizeWhatsapp } from '@torvi/contracts';
import { decodeSheetText } from '#core/sheets/csv.ts';
import { SheetError } from '#core/sheets/SheetError.ts';
import { isZip } from '#core/sheets/zip.ts';
import { type Contact, type ContactFile, normalizeContacts } from './contact.ts';
import { readContactsCsv } from './readContactsCsv.ts';
import { readVcards } from './readVcards.ts';

/** Recognizes HTML, JSON, PDF and binary files, whose lines would otherwise be read as contacts. */
const isOtherFile = (text: string) => /^\s*[<{]|^%PDF/.test(text) || text.includes('\0');

/**
 * Reads the contacts of a vCard or CSV file. Throws a `SheetError` with a message for the user if the file has none.
 */
export async function readContactsFile(file: File): Promise<ContactFile> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  if (isZip(bytes) || /\.xls$/i.test(file.name)) {
    throw new SheetError(
      'Este arquivo é do Excel. Abra-o no Excel, use "Salvar como" > CSV e envie o arquivo novo.',
    );
  }
  const text = decodeSheetText(bytes);
  const isVcard = /\.vcf$/i.test(file.name) || /BEGIN:VCARD/i.test(text.slice(0, 2_000));
  const read: ContactFile = isVcard
    ? { ...normalizeContacts(readVcards(text)), isAddressBook: true }
    : readContactsCsv(isOtherFile(text) ? '' : text);
  if (read.contacts.length === 0) throw new SheetError('Nenhum contato encontrado no arquivo.');
  return read;
}

/** Keeps the first of several contacts with the same phone or e-mail. */
export function withoutRepeats(contacts: readonly Contact[]): Contact[] {
  const known = new Set<string>();
  return contacts.filter(({ phone, email }) => {
    const keys = [
      phone && `p:${normalizeWhatsapp(phone) ?? digitsOnly(phone)}`,
      email && `e:${email}`,
    ].filter((key) => typeof key === 'string' && key !== '');
    if (keys.some((key) => known.has(String(key)))) return false;
    for (const key of keys) known.add(String(key));
    return true;
  });
}
