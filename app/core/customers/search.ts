import {
  type Customer,
  digitsOnly,
  joined,
  normalizeSearch,
  phoneKey,
  soundKey,
} from '@torvi/contracts';

/** Tells whether a customer's name or phone number contains the search text. */
export function isFound({ name, phone }: Pick<Customer, 'name' | 'phone'>, search: string) {
  const digits = digitsOnly(search);
  const isNamed = normalizeSearch(name).includes(normalizeSearch(search));
  return isNamed || (digits !== '' && digitsOnly(phone).includes(digits));
}

/**
 * Tells whether a customer has all typed words, or words that sound the same, in any order, in name, e-mail, phone
 * number or document. Used when the server can't be reached.
 */
export function isFoundOffline(
  { name, email, phone, document }: Pick<Customer, 'name' | 'email' | 'phone' | 'document'>,
  search: string,
): boolean {
  const withoutPunctuation = (text: string) => normalizeSearch(text).replace(/[^a-z0-9 ]/g, '');
  const text = withoutPunctuation(joined(' ', [name, email, phone, document]));
  const isNumber = /^[\d\s()+./-]{8,}$/.test(search);
  // The parts of a number belong together: "(11) 3333-4444" isn't in "(11) 93333-4444".
  const words = (isNumber ? digitsOnly(search) : withoutPunctuation(search))
    .split(' ')
    .filter(Boolean);
  if (words.length === 0) return false;
  const hasPhone = isNumber && phoneKey(phone).endsWith(phoneKey(search));
  const sounds = text.split(' ').map(soundKey);
  return hasPhone || words.every((word) => text.includes(word) || sounds.includes(soundKey(word)));
}

/**
 * Tells whether a name has the typed words as whole words. Only the last one may be incomplete, so "ana alves" isn't "Ana
 * Gonçalves". Numbers and e-mail addresses are ignored, because they aren't part of the name.
 */
export function hasTypedWords(name: string, search: string): boolean {
  const wordsOf = (text: string) => normalizeSearch(text).match(/[\p{L}\p{N}]+/gu) ?? [];
  const names = wordsOf(name);
  const typed = wordsOf(search.replace(/\S*[\d@]\S*/g, ''));
  return typed.every((word, place) =>
    names.some((each) => each === word || (place === typed.length - 1 && each.startsWith(word))),
  );
}

/** Returns the initial values for a new customer, with the search text as phone number or as name. */
export function startFromSearch(search: string): { name: string; phone: string } {
  const isPhone = /^\s*[+(\d][\d\s()-]*$/.test(search);
  return isPhone ? { name: '', phone: search } : { name: search, phone: '' };
}
