import { digitsOnly, isForeignPhone, nationalDigits } from '@torvi/contracts';
import { scientificNumber } from '#core/sheets/csv.ts';

/** Separators between two phones, or between a phone and its extension: "ou", "r. 12", "/". */
const between = /[/;,|:]|\p{L}+/u;
/** Space between two phones that have nothing else between them: "(11) 98765-4321 (11) 3333-4444". */
const nextAreaCode = /(?<=\d{4})[\s-]+(?=\(?\d\d\)?[\s-])/;
/** Area code followed by a slash: "11/98765-4321". */
const slashedAreaCode = /^\D*(\d\d)\s*[/|]\s*(?=9?\d{4})/;

/** Returns the digits of the first Brazilian phone in a text, without the country code. Null: there is none. */
export function readPhone(written: string): string | null {
  if (scientificNumber.test(written)) return null;
  // Some programs save phones as decimal numbers, which end in ".0".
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

/** Recognizes texts typed only to fill a required phone field: "0", "(11)", "99999-9999". */
export const isPlaceholder = (text: string) =>
  /^\d{0,2}$|^(\d)\1*$|(\d)\2{7}$/.test(digitsOnly(text));
