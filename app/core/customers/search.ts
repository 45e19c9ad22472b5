import { type Customer, digitsOnly, normalizeSearch } from '@torvi/contracts';

/** For customers who are searched on the device. */
export function isFound({ name, phone }: Pick<Customer, 'name' | 'phone'>, search: string) {
  const digits = digitsOnly(search);
  const isNamed = normalizeSearch(name).includes(normalizeSearch(search));
  return isNamed || (digits !== '' && digitsOnly(phone).includes(digits));
}

/** A new customer starts with what was looked for: her number, or her name. */
export function startFromSearch(search: string): { name: string; phone: string } {
  const isPhone = /^\s*[+(\d][\d\s()-]*$/.test(search);
  return isPhone ? { name: '', phone: search } : { name: search, phone: '' };
}
