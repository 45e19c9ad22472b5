import { nationalDigits } from '@torvi/contracts';
import { parseCsv } from '#core/sheets/csv.ts';
import { delimiterOf, fromTitles } from '#core/sheets/titles.ts';
import { unreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { type ContactFile, contactOf } from './contact.ts';

const titles = {
  name: /^(nome|name|nome completo|full name|cliente|contato|display name)$/i,
  // Sellers, mothers and pets have their columns too.
  nameOfCustomer: /^nome d[aoe] (client|contat|pesso|alun|pacient|tutor)\w*$/i,
  first: /^(first name|given name|primeiro nome)$/i,
  middle: /^(middle name|additional name|nome do meio|segundo nome)$/i,
  last: /^(last name|family name|sobrenome)$/i,
  // "Phonetic First Name" stands before the phones in some exports.
  phone: /telefone|phone\b|celular|whatsapp|fone\b|mobile|tel\b/i,
  email: /e-?mail/i,
};

/** Columns that tell the kind of a number, not the number. */
const kinds = /type|label|tipo/i;

const isMobile = (phone: string) => /^(\d\d)?9\d{8}$/.test(nationalDigits(phone));

const isTitle = (cell: string) =>
  [titles.name, titles.nameOfCustomer, titles.first, titles.phone, titles.email].some((title) =>
    title.test(cell),
  );

/** A single one may be a word in somebody's line. */
const areTitles = (cells: readonly string[]) => cells.filter(isTitle).length > 1;

/** The contacts of a table: by its titles, else name, phone and e-mail in this order. */
export function readContactsCsv(text: string): ContactFile {
  const rows = fromTitles(parseCsv(text, delimiterOf(text, areTitles)), areTitles);
  const head = rows[0]?.cells ?? [];
  const hasTitles = head.some(isTitle);
  const place = (...choices: RegExp[]) =>
    choices.map((title) => head.findIndex((cell) => title.test(cell))).find((at) => at >= 0) ?? -1;
  const valuePlaces = (title: RegExp) =>
    head.flatMap((cell, at) => (title.test(cell) && !kinds.test(cell) ? at : []));
  const name = place(titles.name, titles.nameOfCustomer);
  // Beside a surname, "Nome" is the first name alone.
  const first = place(titles.first, /^(nome|name)$/i);
  const columns = hasTitles
    ? {
        name: name === first ? -1 : name,
        parts: [first, place(titles.middle), place(titles.last)],
        phones: valuePlaces(titles.phone),
        emails: valuePlaces(titles.email),
      }
    : { name: 0, parts: [], phones: [1], emails: [2] };

  const contacts = rows.slice(hasTitles ? 1 : 0).flatMap(({ cells }) => {
    const cell = (column: number) => cells[column]?.trim() ?? '';
    // Several values in one cell are kept apart in this way.
    const firstOf = (column: number) => cell(column).split(/\s*:::\s*/, 1)[0] ?? '';
    const phones = columns.phones.map(firstOf).filter(Boolean);
    const emails = columns.emails.map(firstOf).filter(Boolean);
    const name = cell(columns.name) || columns.parts.map(cell).filter(Boolean).join(' ');
    return contactOf(name, phones.find(isMobile) ?? phones[0] ?? '', emails[0] ?? '') ?? [];
  });
  const read = [columns.name, ...columns.parts, ...columns.phones, ...columns.emails];
  const isKind = (title: string) => titles.phone.test(title) || titles.email.test(title);
  const unread = hasTitles ? unreadColumns(rows, read).filter((title) => !isKind(title)) : [];
  return { contacts, unread };
}
