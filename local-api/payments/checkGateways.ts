import { paymentProviderLabels } from '@torvi/contracts';
import { lostGatewayNotification } from '../notifications/newNotifications.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import type { Services } from '../server/control.ts';
import { gateways, type StoredGateway } from './gateways.ts';

const dayMs = 24 * 60 * 60_000;

/**
 * Asks the provider whether it still knows the shop's account. Those who manage payments hear once when it no longer
 * does, and again only after it did.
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
 * Once a day for each, so that a credential that has ended is noticed before a customer does. One that failed is asked
 * for each time: it may have been a short outage. Nobody pays into one that is switched off.
 */
export function checkGateways(sender: Sender, services: Services) {
  const yesterday = new Date(Date.now() - dayMs).toISOString();
  for (const gateway of gateways.all(sender.db)) {
    if (!gateway.isActive) continue;
    if (gateway.lastError || (gateway.lastCheckedAt ?? '') < yesterday) {
      checkGateway(sender, gateway, services);
    }
  }
}
