import { type Customer, digitsOnly, normalizeSearch } from '@torvi/contracts';

/** Tells whether a customer's name or phone number contains the search text. Used when the server can't be reached. */
export function isFound({ name, phone }: Pick<Customer, 'name' | 'phone'>, search: string) {
  const digits = digitsOnly(search);
  const isNamed = normalizeSearch(name).includes(normalizeSearch(search));
  return isNamed || (digits !== '' && digitsOnly(phone).includes(digits));
}

/** Returns the initial values for a new customer, with the search text as phone number or as name. */
export function startFromSearch(search: string): { name: string; phone: string } {
  const isPhone = /^\s*[+(\d][\d\s()-]*$/.test(search);
  return isPhone ? { name: '', phone: search } : { name: search, phone: '' };
}
