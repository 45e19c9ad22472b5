import type { Customer } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

/** A customer without the figures that follow from their purchases. */
export interface StoredCustomer
  extends Omit<Customer, 'ordersCount' | 'totalSpentCents' | 'lastPurchaseAt'> {
  companyId: string;
}

export const customers = new Collection<StoredCustomer>('customers', {
  store: (customer) => customer.companyId,
});
