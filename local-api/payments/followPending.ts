import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges } from './charges.ts';
import { followCharge } from './followCharge.ts';
import { provider } from './provider.ts';

const dayMs = 24 * 60 * 60_000;

/**
 * The provider would call the shop when a charge is paid; here the shop asks now and then. A payment may come
 * after the charge was taken back.
 */
export function followPending(db: Db, outbox: Outbox) {
  const yesterday = new Date(Date.now() - dayMs).toISOString();
  const late = { status: ['canceled', 'expired'], createdAt: { from: yesterday } } as const;
  for (const charge of [...charges.find(db, { status: 'pending' }), ...charges.find(db, late)]) {
    if (provider.ask(db, charge.providerChargeId).status !== charge.status) {
      followCharge({ db, outbox }, charge);
    }
  }
}
