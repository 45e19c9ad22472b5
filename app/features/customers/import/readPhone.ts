import { digitsOnly, isForeignPhone, nationalDigits } from '@torvi/contracts';
import { scientificNumber } from '#core/sheets/csv.ts';

/** What stands between two numbers, or a number and its extension: "ou", "r. 12", "/". */
const between = /[/;,|:]|\p{L}+/u;
/** "(11) 98765-4321 (11) 3333-4444" */
const nextAreaCode = /(?<=\d{4})[\s-]+(?=\(?\d\d\)?[\s-])/;
/** "11/98765-4321" */
const slashedAreaCode = /^\D*(\d\d)\s*[/|]\s*(?=9?\d{4})/;

/** The first phone that is written in a field, or null where there is none that Brazil has. */
export function readPhone(written: string): string | null {
  if (scientificNumber.test(written)) return null;
  // Some programs take a phone for a number with decimals.
  const phone = written.trim().replace(/\.0$/, '').replace(slashedAreaCode, '$1 ');
  for (const part of phone.split(between)) {
    const number = [part, ...part.split(nextAreaCode)].find(isPhone);
    if (number !== undefined) return nationalDigits(number);
  }
  return null;
}

function isPhone(text: string): boolean {
  const { length } = nationalDigits(text);
  return length >= 8 && length <= 11 && !isForeignPhone(text) && !isPlaceholder(text);
}

/** What people type where a system demands a phone: "0", "(11)", "99999-9999". */
export const isPlaceholder = (text: string) =>
  /^\d{0,2}$|^(\d)\1*$|(\d)\2{7}$/.test(digitsOnly(text));
