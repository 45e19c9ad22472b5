import { attributeOf, xmlTags } from './xmlTags.ts';

/** Dates that every spreadsheet program knows by their number alone. */
const knownDates = [14, 15, 16, 17, 22];

/** How each style of a workbook writes its numbers: "00000", "dd/mm/yyyy". */
export function numberFormats(xml: string): string[] {
  const codes = new Map(knownDates.map((id) => [String(id), 'dd/mm/yyyy']));
  const formats: string[] = [];
  let part = '';
  for (const tag of xmlTags(xml)) {
    const id = attributeOf(tag, 'numFmtId') ?? '';
    if (tag.name === 'numFmt') codes.set(id, attributeOf(tag, 'formatCode') ?? '');
    else if (tag.name !== 'xf') part = /^cell/.test(tag.name) ? tag.name : part;
    else if (part === 'cellXfs') formats.push(codes.get(id) ?? '');
  }
  return formats;
}

/** Colours, conditions and texts around a number: [Red], "dias", \\d. */
const decoration = /\[[^\]]*\]|"[^"]*"|\\./g;
const msPerDay = 86_400_000;
/** 1 January 1970, in days as spreadsheets count them. */
const firstDay = 25_569;

/**
 * As people see or write it: codes with their zeros, days as days, 7.89E+3 → "7890", and 1.299 → "1,299", which no
 * longer looks like a thousand.
 */
export function numberText(stored: string, format = ''): string {
  const number = Number(stored);
  if (stored.trim() === '' || Number.isNaN(number)) return stored;
  if (/^0{2,}$/.test(format) && Number.isInteger(number)) {
    return String(number).padStart(format.length, '0');
  }
  if (/[dy]/i.test(format.replace(decoration, '')) && number >= 1 && number < 100_000) {
    const day = new Date((Math.floor(number) - firstDay) * msPerDay).toISOString().slice(0, 10);
    return day.split('-').reverse().join('/');
  }
  return String(number).replace('.', ',');
}
