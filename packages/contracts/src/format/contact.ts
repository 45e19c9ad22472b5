import { countLabel } from './quantities.ts';
import { digitsOnly } from './text.ts';

const whatsappAddress = 'https://wa.me';

/** On Windows, browsers open no app by more than 2,048 characters, and say nothing. WhatsApp adds some of its own. */
const longestLink = 1_900;

/**
 * "+351 912 345 678" or "00351 912 345 678". Without its beginning it could pass for a number of Brazil, and reach a
 * stranger there. No country has "0011": some lists fill up the phones of São Paulo like that.
 */
export function isForeignPhone(phone: string | null | undefined): boolean {
  return /^(\+(?!5?$)|00(?=\d{10})(?!11))(?!55)/.test(dialled(phone));
}

const dialled = (phone: string | null | undefined) => (phone ?? '').replace(/[^\d+]/g, '');

/** "(11) 98765-4321" → "5511987654321"; null for what cannot be a phone of Brazil. */
export function normalizeWhatsapp(phone: string | null | undefined): string | null {
  if (isForeignPhone(phone)) return null;
  const digits = nationalDigits(phone);
  if (digits.length === 10 || digits.length === 11) return `55${digits}`;
  if (digits.length === 12 || digits.length === 13) return null;
  return digits.length >= 8 && digits.length <= 15 ? digits : null;
}

/** With a country's code in front, somebody abroad would answer. */
const lacksAreaCode = (digits: string) => digits.length < 10;

/** A click-to-chat link. Without a usable phone it lets the user choose the contact. */
export function whatsappLink(phone: string | null | undefined, message?: string): string {
  const digits = normalizeWhatsapp(phone) ?? '';
  const address = `${whatsappAddress}/${lacksAreaCode(digits) ? '' : digits}`;
  // Reasons and names of stores may end with a full stop of their own.
  const text = message?.replaceAll(/(?<!\.)\.\.(?!\.)/g, '.');
  if (!text) return address;
  const linkTo = (lines: string[]) => `${address}?text=${encodeURIComponent(lines.join('\n'))}`;
  return linkTo(shortened(text.split('\n'), (lines) => linkTo(lines).length <= longestLink));
}

/** Counts the last goods of a long list instead of naming them. */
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

/** Dials the phone. */
export function phoneLink(phone: string): string {
  const digits = normalizeWhatsapp(phone) ?? digitsOnly(phone);
  return `tel:${lacksAreaCode(digits) ? '' : '+'}${digits}`;
}

/** "11987654321" → "(11) 98765-4321". What is no Brazilian phone stays as it is. */
export function formatPhone(phone: string | null | undefined): string {
  const digits = nationalDigits(phone);
  if (digits.length === 11) return digits.replace(/^(\d{2})(\d{5})(\d{4})$/, '($1) $2-$3');
  if (digits.length === 10) return digits.replace(/^(\d{2})(\d{4})(\d{4})$/, '($1) $2-$3');
  return phone ?? '';
}

/** Before an area code people dial 0, or 0 and the two digits of a carrier. The 0 of 0800 belongs to the number. */
const dialledFirst = /^0(\d\d)?(?=[1-9]\d{9,10}$)(?!\d00)/;

/**
 * "+55 011 98765-4321" → "11987654321". Phones copied from elsewhere often carry what is dialled before the area
 * code, which would push their last digits out. A number of another country stays whole.
 */
export function nationalDigits(phone: string | null | undefined): string {
  if (isForeignPhone(phone)) return dialled(phone);
  const digits = digitsOnly(phone).replace(/^00(?=\d{10})/, '');
  return (digits.length >= 12 ? digits.replace(/^55/, '') : digits).replace(dialledFirst, '');
}

/** "01310100" → "01310-100", also while it is being typed. */
export function formatCep(text: string | null | undefined): string {
  const digits = digitsOnly(text).slice(0, 8);
  return digits.length > 5 ? `${digits.slice(0, 5)}-${digits.slice(5)}` : digits;
}

/** The 8 digits of a CEP, or null for what cannot be one. */
export function normalizeCep(text: string | null | undefined): string | null {
  const digits = digitsOnly(text);
  return /^\d{8}$/.test(digits) && digits !== '00000000' ? digits : null;
}

export function isValidEmail(text: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());
}

/** 7 → "#0007". */
export function formatOrderNumber(number: number): string {
  return `#${String(number).padStart(4, '0')}`;
}
