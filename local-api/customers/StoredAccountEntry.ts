import type { CustomerAccountEntry } from '@torvi/contracts';

export interface StoredAccountEntry extends Omit<CustomerAccountEntry, 'userName'> {
  companyId: string;
  customerId: string;
  userId: string | null;
  /** Id of the store's payment method. Absent in older entries, which only have the kind in `paymentMethod`. */
  methodId?: string | null;
}
