import type { Customer } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { type PurchaseFigures, purchaseFigures } from '../orders/purchaseFigures.ts';
import type { StoredCustomer } from './customers.ts';

/** Lists bring the figures along, which they need for their order anyway. */
export function customerRecord(
  db: Db,
  { companyId, statementToken, deletedAt, ...customer }: StoredCustomer,
  figures: PurchaseFigures = purchaseFigures(db, customer.id),
): Customer {
  return { ...customer, ...figures };
}
