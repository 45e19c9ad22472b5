import { nationalDigits } from '@torvi/contracts';

export interface NewCustomerDraft {
  name: string;
  /** National digits. */
  phone: string;
  /** The search that this draft began with. */
  searched: string;
}

export const emptyDraft: NewCustomerDraft = { name: '', phone: '', searched: '' };

/** Nobody types twice what was just searched for: a number becomes the phone, anything else the name. */
export function draftFromSearch(searched: string, before: NewCustomerDraft): NewCustomerDraft {
  // Coming back to the same customer: what was typed meanwhile stays.
  if (searched.trim() === '' || searched === before.searched) return before;
  const isPhone = /\d{6}/.test(searched);
  return isPhone
    ? { name: '', phone: nationalDigits(searched).slice(0, 11), searched }
    : { name: searched, phone: '', searched };
}
