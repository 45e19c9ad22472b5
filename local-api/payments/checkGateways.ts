import { paymentProviderLabels } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Services } from '../server/control.ts';
import { gateways, type StoredGateway } from './gateways.ts';

const dayMs = 24 * 60 * 60_000;

/** Asks the provider whether it still knows the shop's account. */
export function checkGateway(
  db: Db,
  { id, provider, simulated }: StoredGateway,
  { payments }: Services,
): StoredGateway {
  const name = paymentProviderLabels[provider];
  const isKnown = simulated || payments;
  return gateways.change(db, id, {
    lastCheckedAt: new Date().toISOString(),
    lastError: isKnown ? null : `O ${name} não respondeu. Tente de novo em instantes.`,
  });
}

/** Once a day for each, so that a credential that has ended is noticed before a customer does. */
export function checkGateways(db: Db, services: Services) {
  const yesterday = new Date(Date.now() - dayMs).toISOString();
  for (const gateway of gateways.all(db)) {
    if ((gateway.lastCheckedAt ?? '') < yesterday) checkGateway(db, gateway, services);
  }
}
