import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges } from './charges.ts';
import { provider } from './provider.ts';
import { syncCharge } from './syncCharge.ts';

const dayMs = 24 * 60 * 60_000;
/** For how long money may still come once a charge has ended. Banks take days to tell of a boleto. */
const lateDays = { boleto: 7, other: 1 };

/**
 * The provider would call the shop when a charge is paid, or when the money went back; here the shop asks now and
 * then.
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
