import { nationalDigits } from '@torvi/contracts';
import { startFromSearch } from '#core/customers/search.ts';

export interface NewCustomerDraft {
  name: string;
  /** Digits only, without the country code. */
  phone: string;
  /** Search text with which this draft was started. */
  searched: string;
}

export const emptyDraft: NewCustomerDraft = { name: '', phone: '', searched: '' };

/** Starts a draft with the name or phone number that the user has just searched for. */
export function draftFromSearch(searched: string, before: NewCustomerDraft): NewCustomerDraft {
  // If the search text is empty or hasn't changed, the user is returning to the same draft, so the draft stays as it
  // is.
  if (searched.trim() === '' || searched === before.searched) return before;
  const { name, phone } = startFromSearch(searched);
  return { name, phone: nationalDigits(phone), searched };
}
