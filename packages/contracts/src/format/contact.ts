import { countLabel } from './quantities.ts';
import { digitsOnly } from './text.ts';

const whatsappAddress = 'https://wa.me';

/**
 * Maximum length of a WhatsApp link. Windows silently ignores links above 2,048 characters, and WhatsApp makes the link
 * a little longer when it opens the app.
 */
const longestLink = 1_900;

/**
 * Tells whether a phone number begins with another country's code: "+351 912 345 678" or "00351 912 345 678". Such a
 * number must not be treated as a Brazilian one. "0011" doesn't count as a country code, because some contact lists
 * write São Paulo's area code 11 in this way.
 */
export function isForeignPhone(phone: string | null | undefined): boolean {
  return /^(\+(?!5?$)|00(?=\d{10})(?!11))(?!55)/.test(dialled(phone));
}

const dialled = (phone: string | null | undefined) => (phone ?? '').replace(/[^\d+]/g, '');

/**
 * Returns a Brazilian phone number with the country code, digits only: "(11) 98765-4321" → "5511987654321". A number
 * without an area code gets no country code either. Null: not a Brazilian number.
 */
export function normalizeWhatsapp(phone: string | null | undefined): string | null {
  if (isForeignPhone(phone)) return null;
  const digits = nationalDigits(phone);
  if (digits.length === 10 || digits.length === 11) return `55${digits}`;
  if (digits.length === 12 || digits.length === 13) return null;
  return digits.length >= 8 && digits.length <= 15 ? digits : null;
}

/**
 * Tells whether the area code is missing. Links must not contain such a number in international format, because they
 * would call somebody in another country.
 */
const lacksAreaCode = (digits: string) => digits.length < 10;

/**
 * Builds a link that opens a WhatsApp chat. If the phone number or its area code is missing, WhatsApp asks the user to
 * choose a contact.
 */
export function whatsappLink(phone: string | null | undefined, message?: string): string {
  const digits = normalizeWhatsapp(phone) ?? '';
  const address = `${whatsappAddress}/${lacksAreaCode(digits) ? '' : digits}`;
  // Inserted names may end with a full stop. The ".." at the end of the sentence then becomes ".".
  const text = message?.replaceAll(/(?<!\.)\.\.(?!\.)/g, '.');
  if (!text) return address;
  const linkTo = (lines: string[]) => `${address}?text=${encodeURIComponent(lines.join('\n'))}`;
  return linkTo(shortened(text.split('\n'), (lines) => linkTo(lines).length <= longestLink));
}

/** Shortens a message that is too long: the last items of its list are replaced by a line such as "e mais 3 itens". */
function shortened(lines: string[], fits: (lines: string[]) => boolean): string[] {
  const isGoods = (line: string) => line.startsWith('• ');
  const first = lines.findIndex(isGoods);
  const count = lines.slice(first).findIndex((line) => !isGoods(line));
  let shorter = lines;
  for (let named = count - 1; named >= 0 && !fits(shorter); named -= 1) {
    const others = `• e mais ${countLabel(count - named, 'item', 'itens')}`;
    shorter = [...lines.slice(0, first + named), others, ...lines.slice(first + count)];
  }
  return shorter;
}

export function phoneLink(phone: string): string {
  const digits = normalizeWhatsapp(phone) ?? digitsOnly(phone);
  return `tel:${lacksAreaCode(digits) ? '' : '+'}${digits}`;
}

/** Formats a Brazilian phone number: "11987654321" → "(11) 98765-4321". Other texts are returned unchanged. */
export function formatPhone(phone: string | null | undefined): string {
  const digits = nationalDigits(phone);
  if (digits.length === 11) return digits.replace(/^(\d{2})(\d{5})(\d{4})$/, '($1) $2-$3');
  if (digits.length === 10) return digits.replace(/^(\d{2})(\d{4})(\d{4})$/, '($1) $2-$3');
  return phone ?? '';
}

/**
 * Matches the prefix dialled before an area code: 0, or 0 and the two digits of a carrier. Numbers such as 0800 keep
 * their 0.
 */
const dialledFirst = /^0(\d\d)?(?=[1-9]\d{9,10}$)(?!\d00)/;

/**
 * Returns the area code and number of a Brazilian phone, without the prefixes that pasted numbers often have: "+55 011
 * 98765-4321" → "11987654321". Foreign numbers keep their country code.
 */
export function nationalDigits(phone: string | null | undefined): string {
  if (isForeignPhone(phone)) return dialled(phone);
  const digits = digitsOnly(phone).replace(/^00(?=\d{10})/, '');
  return (digits.length >= 12 ? digits.replace(/^55/, '') : digits).replace(dialledFirst, '');
}

/**
 * Returns a phone number for comparison: without country code, and without the 9 that mobile numbers got later. People
 * still write many numbers without this 9. Before any other digits, the 9 stays: (11) 93333-4444 is a mobile number, and
 * (11) 3333-4444 somebody else's landline.
 */
export function phoneKey(phone: string | null | undefined): string {
  return nationalDigits(phone).replace(/^(\d\d)?9(?=[6-9]\d{7}$)/, '$1');
}

/** Formats a postal code, also an incomplete one: "01310100" → "01310-100". */
export function formatCep(text: string | null | undefined): string {
  const digits = digitsOnly(text).slice(0, 8);
  return digits.length > 5 ? `${digits.slice(0, 5)}-${digits.slice(5)}` : digits;
}

/** Returns the 8 digits of a postal code. Null: not a valid one. */
export function normalizeCep(text: string | null | undefined): string | null {
  const digits = digitsOnly(text);
  return /^\d{8}$/.test(digits) && digits !== '00000000' ? digits : null;
}

export function isValidEmail(text: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());
}

/** Formats an order number with at least four digits: 7 → "#0007". */
export function formatOrderNumber(number: number): string {
  return `#${String(number).padStart(4, '0')}`;
}
