import { type Customer, phoneKey } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';

/** Customer as stored. The purchase figures are updated from the orders, and the balance from the customer account. */
export interface StoredCustomer extends Customer {
  companyId: string;
  /** Secret part of the link to the account statement, which the customer gets by WhatsApp. Null: no link yet. */
  statementToken: string | null;
  deletedAt: string | null;
}

export const customers = new Collection('customers', {
  plain: { debtLoweredAt: null },
  columns: (customer: StoredCustomer) => ({
    companyId: customer.companyId,
    isListed: !customer.deletedAt,
    name: searchText(customer.name),
    text: searchText(customer.name, customer.email),
    phoneKey: customer.phone && phoneKey(customer.phone),
    numbers: searchText(customer.phone, customer.document),
    similarText: similarText(
      customer.name,
      customer.email?.replace(/@.*/, ''),
      customer.phone,
      customer.document,
    ),
    /** Month and day, such as "03-21". */
    birthday: customer.birthDate?.slice(5) ?? null,
    createdAt: customer.createdAt,
    balanceCents: customer.balanceCents,
    totalSpentCents: customer.totalSpentCents,
    lastPurchaseAt: customer.lastPurchaseAt,
  }),
  indexes: [
    ['companyId', 'phoneKey'],
    ['companyId', 'isListed', 'similarText'],
    [
      'companyId',
      'isListed',
      'name',
      'text',
      'numbers',
      'birthday',
      'createdAt',
      'balanceCents',
      'totalSpentCents',
      'lastPurchaseAt',
    ],
  ],
});

/** Default values of a new customer. */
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
  debtLoweredAt: null,
  ordersCount: 0,
  totalSpentCents: 0,
  lastPurchaseAt: null,
  source: 'manual',
  statementToken: null,
  deletedAt: null,
};

/** Returns the customer with this phone number. It may be saved with or without the 9 of mobile numbers. */
export function customerWithPhone(
  db: Db,
  storeId: string,
  phone: string | null,
): StoredCustomer | undefined {
  if (!phone) return undefined;
  const owners = customers.find(db, {
    companyId: storeId,
    phoneKey: phoneKey(phone),
    isListed: true,
  });
  return owners.find((owner) => owner.phone === phone) ?? owners[0];
}
