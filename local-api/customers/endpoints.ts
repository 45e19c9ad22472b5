import { type Customer, digitsOnly, searchQuerySchema } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { purchaseFigures } from '../orders/purchaseFigures.ts';
import { endpoint } from '../server/endpoint.ts';
import { byName, paged, searchFor } from '../server/lists.ts';
import { customers, type StoredCustomer } from './customers.ts';

export const customerEndpoints = [
  endpoint('GET /customers', { query: searchQuerySchema }, ({ db, storeId, query }) => {
    const found = customers.ofStore(db, storeId).filter(matching(query.q)).sort(byName);
    return paged(found, query, (customer) => recordOf(db, customer));
  }),
];

/** Phones and documents are found however they are written: "(11) 98765" or "11 98765". */
function matching(typed = ''): (customer: StoredCustomer) => boolean {
  const isText = searchFor(typed);
  const digits = /[^\d\s()+./-]/.test(typed) ? '' : digitsOnly(typed);
  return ({ name, email, phone, document }) =>
    isText(name, email) ||
    (digits !== '' && [phone, document].some((number) => number?.includes(digits)));
}

function recordOf(db: Db, { companyId, ...customer }: StoredCustomer): Customer {
  return { ...customer, ...purchaseFigures(db, customer.id) };
}
