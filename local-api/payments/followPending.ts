import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges } from './charges.ts';
import { followCharge } from './followCharge.ts';
import { provider } from './provider.ts';

const dayMs = 24 * 60 * 60_000;
/**
 * The provider would call the shop when a charge is paid, or when the money went back; here the shop asks now and
 * then.
 */
export function followPending(db: Db, outbox: Outbox) {
  const yesterday = new Date(Date.now() - dayMs).toISOString();
  const late = { status: ['canceled', 'expired'], createdAt: { from: yesterday } } as const;
  const takenBack = provider
    .takenBack(db)
    .flatMap((providerChargeId) => charges.find(db, { providerChargeId, status: 'paid' }));
  const asked = [...charges.find(db, { status: 'pending' }), ...charges.find(db, late)];
  const news = asked.filter(
    ({ providerChargeId, status }) => provider.ask(db, providerChargeId).status !== status,
  );
  for (const charge of [...news, ...takenBack]) followCharge({ db, outbox }, charge);
}
