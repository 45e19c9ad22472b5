import type { PaymentGateway } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** What the shop keeps of its account at a provider. The provider alone keeps the credential. */
export interface StoredGateway extends Omit<PaymentGateway, 'webhookUrl'> {
  companyId: string;
  /** The provider's own number of the account. */
  accountId: string;
}

export const gateways = new Collection('payment_gateways', {
  columns: ({ companyId, provider }: StoredGateway) => ({ companyId, provider }),
  indexes: [['companyId', 'provider']],
});

export const gatewaysOf = (db: Db, companyId: string) => gateways.find(db, { companyId });
