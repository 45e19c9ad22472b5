import type { Customer } from '@torvi/contracts';
import type { StoredCustomer } from './customers.ts';

export function customerRecord(stored: StoredCustomer): Customer {
  const { companyId, statementToken, deletedAt, ...customer } = stored;
  return customer;
}
