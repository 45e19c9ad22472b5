import { attributeOf, xmlTags } from './xmlTags.ts';

/** Ids of the built-in date formats, which workbooks don't define themselves. */
const knownDates = [14, 15, 16, 17, 22];

/** Returns the number format of each cell style in the workbook: "00000", "dd/mm/yyyy". */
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

/** Matches the parts of a number format that must not be read as a date: colours, conditions and texts. */
const decoration = /\[[^\]]*\]|"[^"]*"|\\./g;
const msPerDay = 86_400_000;
/** Number of 1 January 1970 in spreadsheets, which store dates as a count of days. */
const firstDay = 25_569;

/**
 * Formats a stored number as the spreadsheet shows it: codes with leading zeros, and dates as "05/03/2025". Other
 * numbers get a decimal comma, so that 1.299 isn't mistaken for 1299.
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
