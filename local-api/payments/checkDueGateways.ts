import { paymentProviderLabels } from '@torvi/contracts';
import { lostGatewayNotification } from '../notifications/newNotifications.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import type { Services } from '../server/control.ts';
import { gateways, type StoredGateway } from './gateways.ts';

const dayMs = 24 * 60 * 60_000;

/**
 * Checks whether a payment account still works. If not, notifies the members who manage payments, but only once until
 * the account works again.
 */
export function checkGateway(
  sender: Sender,
  gateway: StoredGateway,
  { payments }: Services,
): StoredGateway {
  const { id, companyId, provider, isActive, simulated, lastError } = gateway;
  const name = paymentProviderLabels[provider];
  const isKnown = simulated || payments;
  if (isActive && !isKnown && !lastError) {
    notify(sender, companyId, lostGatewayNotification(gateway), ['payments.manage']);
  }
  return gateways.change(sender.db, id, {
    lastCheckedAt: new Date().toISOString(),
    lastError: isKnown ? null : `O ${name} não respondeu. Tente de novo em instantes.`,
  });
}

/**
 * Checks all active payment accounts once a day, so that the store notices an expired credential before its customers
 * do. Accounts with an error are checked at every call, since it may have been a short outage.
 */
export function checkDueGateways(sender: Sender, services: Services) {
  const yesterday = new Date(Date.now() - dayMs).toISOString();
  for (const gateway of gateways.all(sender.db)) {
    if (!gateway.isActive) continue;
    if (gateway.lastError || (gateway.lastCheckedAt ?? '') < yesterday) {
      checkGateway(sender, gateway, services);
    }
  }
}
