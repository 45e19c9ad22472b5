import type { CustomerAccountEntry } from '@torvi/contracts';

/** A line of a customer's store-credit account. */
export interface StoredAccountEntry extends Omit<CustomerAccountEntry, 'userName'> {
  companyId: string;
  customerId: string;
  userId: string | null;
  /** By which of the store's methods it was paid. Older entries name the kind alone. */
  methodId?: string | null;
}
