import type { Customer } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** A customer without the figures that follow from their purchases. */
export interface StoredCustomer
  extends Omit<Customer, 'ordersCount' | 'totalSpentCents' | 'lastPurchaseAt'> {
  companyId: string;
  /** Opens the statement that the customer got by WhatsApp. */
  statementToken: string | null;
  deletedAt: string | null;
}

export const customers = new Collection<StoredCustomer>('customers', {
  store: (customer) => customer.companyId,
  key: (customer) => customer.phone,
});

/** What every customer has until they are told otherwise. */
export const plainCustomer: Omit<StoredCustomer, 'id' | 'companyId' | 'name' | 'createdAt'> = {
  phone: null,
  email: null,
  document: null,
  birthDate: null,
  notes: null,
  zipCode: null,
  street: null,
  number: null,
  complement: null,
  district: null,
  city: null,
  state: null,
  tags: [],
  allowCredit: true,
  creditLimitCents: null,
  marketingConsent: false,
  balanceCents: 0,
  source: 'manual',
  statementToken: null,
  deletedAt: null,
};

/** Everyone on the store's list. */
export function customersOf(db: Db, storeId: string): StoredCustomer[] {
  return customers.ofStore(db, storeId).filter(({ deletedAt }) => !deletedAt);
}

export function customerWithPhone(
  db: Db,
  storeId: string,
  phone: string | null,
): StoredCustomer | undefined {
  if (!phone) return undefined;
  return customers
    .withKey(db, phone)
    .find(({ companyId, deletedAt }) => companyId === storeId && !deletedAt);
}
