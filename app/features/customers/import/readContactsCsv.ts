import { joined } from '@torvi/contracts';
import { parseCsv } from '#core/sheets/csv.ts';
import { delimiterOf, fromTitles } from '#core/sheets/titles.ts';
import { unreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { type ContactFile, normalizeContacts } from './contact.ts';
import { readPhone } from './readPhone.ts';

const titles = {
  name: /^(nome|name|nome completo|full name|cliente|contato|display name)$/i,
  // Column with the customer's name. Must not match columns with other names, such as "Nome do vendedor" or "Nome da
  // mãe".
  nameOfCustomer: /^nome (d[aoe] )?(client|contat|pesso|alun|pacient|tutor)\w*$/i,
  company: /^((nome ?\/ ?)?raz[aã]o social|(nome )?fantasia)$/i,
  first: /^(first name|given name|primeiro nome)$/i,
  middle: /^(middle name|additional name|nome do meio|segundo nome)$/i,
  last: /^(last name|family name|sobrenome)$/i,
  // "Phone" must be a whole word: some exports have a column "Phonetic First Name" before the phones.
  phone: /telefone|phone\b|celular|whatsapp|fone\b|mobile|tel\b/i,
  email: /e-?mail/i,
};

/** Titles of columns that hold the type of a phone or e-mail, such as "Phone 1 - Type". */
const kinds = /type|label|tipo/i;

/** Titles like "DDD", "DDD do celular" or "DDD/Telefone". Such a column may hold the area code or the whole phone. */
const areaCode = /^(ddd|c[oó]d\w*\.? (de )?[aá]rea|area code)\b/i;
/**
 * Cell with nothing but an area code: "11", "(011)", "+55 11", or "11.0" from programs that save it as a decimal
 * number.
 */
const areaCodeAlone = /^\D*(?:55\D+)?(\d{2,3})(?:\.0)?\D*$/;

const isMobile = (phone: string) => /^(\d\d)?9\d{8}$/.test(readPhone(phone) ?? '');

const isTitle = (cell: string) =>
  [titles.name, titles.nameOfCustomer, titles.first, titles.phone, titles.email].some((title) =>
    title.test(cell),
  );

/**
 * Tells whether a row is the header. Needs two known titles, since a single one could be a word in a contact's data.
 */
const areTitles = (cells: readonly string[]) => cells.filter(isTitle).length > 1;

/** Reads contacts from a CSV file by its column titles. Without titles, the columns must be name, phone and e-mail. */
export function readContactsCsv(text: string): ContactFile {
  const rows = fromTitles(parseCsv(text, delimiterOf(text, areTitles)), areTitles);
  const head = rows[0]?.cells ?? [];
  const hasTitles = head.some(isTitle);
  const place = (...choices: RegExp[]) =>
    choices.map((title) => head.findIndex((cell) => title.test(cell))).find((at) => at >= 0) ?? -1;
  const valuePlaces = (...choices: RegExp[]) =>
    head.flatMap((cell, at) =>
      choices.some((title) => title.test(cell)) && !kinds.test(cell) ? at : [],
    );
  const name = place(titles.name, titles.nameOfCustomer, titles.company);
  // If there is a column for the surname, "Nome" holds the first name only.
  const first = place(titles.first, /^(nome|name)$/i);
  const areaCodes = valuePlaces(areaCode);
  const columns = hasTitles
    ? {
        name: name === first ? -1 : name,
        parts: [first, place(titles.middle), place(titles.last)],
        phones: valuePlaces(titles.phone, areaCode),
        emails: valuePlaces(titles.email),
      }
    : { name: 0, parts: [], phones: [1], emails: [2] };

  const written = rows.slice(hasTitles ? 1 : 0).map(({ cells }) => {
    const cell = (column: number) => cells[column]?.trim() ?? '';
    // Google Contacts separates several values in one cell with ":::".
    const firstOf = (column: number) => cell(column).split(/\s*:::\s*/, 1)[0] ?? '';
    const phoneAt = (column: number) => {
      if (areaCodes.includes(column) && areaCodeAlone.test(cell(column))) return '';
      const area = areaCodes.findLast((at) => at < column) ?? areaCodes[0] ?? -1;
      const [, code = ''] = areaCodeAlone.exec(cell(area)) ?? [];
      const lacksArea = /^\d{8,9}$/.test(readPhone(cell(column)) ?? '');
      return lacksArea ? `${code} ${cell(column)}`.trim() : cell(column);
    };
    const phones = columns.phones.map(phoneAt).filter(Boolean);
    return {
      name: cell(columns.name) || joined(' ', columns.parts.map(cell)),
      phones: [...phones.filter(isMobile), ...phones],
      email:
        columns.emails.map(firstOf).find((text) => (hasTitles ? text : text.includes('@'))) ?? '',
    };
  });
  const { contacts, unread } = normalizeContacts(written);
  // A table without titles and without any phone or e-mail is probably no list of contacts.
  const isOfContacts = hasTitles || contacts.some(({ phone, email }) => phone || email);
  if (!isOfContacts && rows.some(({ cells }) => cells[1])) return { contacts: [], unread: [] };

  const read = [columns.name, ...columns.parts, ...columns.phones, ...columns.emails];
  const isKind = (title: string) => titles.phone.test(title) || titles.email.test(title);
  const titlesLeft = hasTitles ? unreadColumns(rows, read).filter((title) => !isKind(title)) : [];
  return { contacts, unread: [...titlesLeft, ...unread] };
}
