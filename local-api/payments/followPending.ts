import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges } from './charges.ts';
import { provider } from './provider.ts';
import { syncCharge } from './syncCharge.ts';

const dayMs = 24 * 60 * 60_000;
/** Number of days in which a payment may still arrive after its charge has ended. Banks report boletos days later. */
const lateDays = { boleto: 7, other: 1 };

/**
 * Books payments, refunds and expired charges that are new at the payment simulator. A real provider would report them;
 * the simulator must be asked regularly.
 */
export function followPending(db: Db, outbox: Outbox) {
  const daysAgo = (days: number) => ({ from: new Date(Date.now() - days * dayMs).toISOString() });
  const late = {
    status: ['canceled', 'expired'],
    anyOf: [
      { canceledAt: daysAgo(lateDays.other) },
      { method: 'boleto', canceledAt: daysAgo(lateDays.boleto) },
    ],
  } as const;
  const takenBack = provider
    .takenBack(db)
    .flatMap((providerChargeId) => charges.find(db, { providerChargeId, status: 'paid' }));
  const asked = [...charges.find(db, { status: 'pending' }), ...charges.find(db, late)];
  const news = asked.filter(
    ({ providerChargeId, status }) => provider.ask(db, providerChargeId).status !== status,
  );
  for (const charge of [...news, ...takenBack]) syncCharge({ db, outbox }, charge);
}
