import { joined } from '@torvi/contracts';
import type { RawContact } from './contact.ts';

interface Card {
  fullName: string;
  /** Family name, given name and additional names, in this order. */
  nameParts: string[];
  company: string;
  phones: { number: string; rank: number }[];
  emails: string[];
}

/** Reads the contacts of a vCard file (versions 2.1, 3.0 and 4.0). */
export function readVcards(text: string): RawContact[] {
  const contacts: RawContact[] = [];
  let card: Card | undefined;
  for (const line of logicalLines(text)) {
    if (/^BEGIN:VCARD/i.test(line)) {
      card = { fullName: '', nameParts: [], company: '', phones: [], emails: [] };
    } else if (/^END:VCARD/i.test(line)) {
      if (card) contacts.push(contactOfCard(card));
      card = undefined;
    } else if (card) readProperty(card, line);
  }
  return contacts;
}

const isQuotedPrintable = (line: string) => /ENCODING=QUOTED-PRINTABLE/i.test(line);

/** Splits the text into lines and joins those that were folded because of their length. */
function logicalLines(text: string): string[] {
  const lines: string[] = [];
  for (const line of text.split(/\r\n|\r|\n/)) {
    const last = lines.at(-1);
    if (last !== undefined && /^[ \t]/.test(line)) {
      lines[lines.length - 1] = last + line.slice(1);
    } else if (last?.endsWith('=') && isQuotedPrintable(last)) {
      lines[lines.length - 1] = last.slice(0, -1) + line;
    } else lines.push(line);
  }
  return lines;
}

function readProperty(card: Card, line: string) {
  const colon = line.indexOf(':');
  if (colon < 0) return;
  const [property = '', ...parameters] = line.slice(0, colon).split(';');
  const settings = parameters.join(';').toUpperCase();
  const written = decoded(line.slice(colon + 1), settings);
  const value = unescaped(written);
  if (value === '') return;

  switch (property.slice(property.lastIndexOf('.') + 1).toUpperCase()) {
    case 'FN':
      card.fullName = value;
      break;
    case 'N':
      card.nameParts = written.split(/(?<!\\);/).map(unescaped);
      break;
    case 'ORG':
      card.company = value.replace(/;.*/, '');
      break;
    case 'TEL':
      card.phones.push({
        number: value.replace(/^tel:/i, ''),
        rank: /CELL|MOBILE|IPHONE/.test(settings) ? 0 : /FAX|PAGER/.test(settings) ? 2 : 1,
      });
      break;
    case 'EMAIL':
      card.emails.push(value);
      break;
  }
}

function decoded(value: string, settings: string): string {
  if (!isQuotedPrintable(settings)) return value;
  return decodeQuotedPrintable(value, /CHARSET=([\w-]+)/.exec(settings)?.[1]);
}

function decodeQuotedPrintable(text: string, charset = 'utf-8'): string {
  const bytes = text
    .replaceAll(/=\r?\n/g, '')
    .replaceAll(/=([\da-f]{2})/gi, (_, hex) => String.fromCharCode(Number.parseInt(hex, 16)));
  const raw = Uint8Array.from(bytes, (char) => char.charCodeAt(0));
  try {
    return new TextDecoder(charset.toLowerCase()).decode(raw);
  } catch {
    return new TextDecoder().decode(raw);
  }
}

const unescaped = (text: string) =>
  text.replaceAll(/\\([nN,;\\])/g, (_, char) => (/n/i.test(char) ? ' ' : char)).trim();

function contactOfCard({ fullName, nameParts, company, phones, emails }: Card): RawContact {
  const [family = '', given = '', more = ''] = nameParts;
  return {
    name: fullName || joined(' ', [given, more, family]) || company,
    phones: phones.toSorted((one, other) => one.rank - other.rank).map(({ number }) => number),
    email: emails[0] ?? '',
  };
}
