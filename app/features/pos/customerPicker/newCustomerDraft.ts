import { nationalDigits } from '@torvi/contracts';
import { startFromSearch } from '#core/customers/search.ts';

export interface NewCustomerDraft {
  name: string;
  /** National digits. */
  phone: string;
  /** The search that this draft began with. */
  searched: string;
}

export const emptyDraft: NewCustomerDraft = { name: '', phone: '', searched: '' };

/** Nobody types twice what was just searched for. */
export function draftFromSearch(searched: string, before: NewCustomerDraft): NewCustomerDraft {
  // Coming back to the same customer: what was typed meanwhile stays.
  if (searched.trim() === '' || searched === before.searched) return before;
  const { name, phone } = startFromSearch(searched);
  return { name, phone: nationalDigits(phone), searched };
}
