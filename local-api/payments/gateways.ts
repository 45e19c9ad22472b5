import type { PaymentGateway } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** A store's account at a payment provider. The credential itself isn't stored. */
export interface StoredGateway extends Omit<PaymentGateway, 'webhookUrl'> {
  companyId: string;
  /** Id of the account at the provider. */
  accountId: string;
}

export const gateways = new Collection('payment_gateways', {
  columns: ({ companyId, provider }: StoredGateway) => ({ companyId, provider }),
  indexes: [['companyId', 'provider']],
});

export const gatewaysOf = (db: Db, companyId: string) => gateways.find(db, { companyId });
