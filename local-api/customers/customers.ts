import { Collection } from '../database/collection.ts';

export interface StoredCustomer {
  id: string;
  companyId: string;
  name: string;
  /** In international form, as all stored phones. */
  phone: string | null;
  email: string | null;
  document: string | null;
  /** The year 1900 means that it was not given. */
  birthDate: string | null;
  notes: string | null;
  zipCode: string | null;
  street: string | null;
  number: string | null;
  complement: string | null;
  district: string | null;
  city: string | null;
  state: string | null;
  tags: string[];
  allowCredit: boolean;
  creditLimitCents: number | null;
  marketingConsent: boolean;
  /** Below zero the customer owes the shop. */
  balanceCents: number;
  source: string;
  createdAt: string;
}

export const customers = new Collection<StoredCustomer>('customers', {
  store: (customer) => customer.companyId,
});
