import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges } from './charges.ts';
import { followCharge } from './followCharge.ts';
import { provider } from './provider.ts';

/** The provider would call the shop when a charge is paid; here the shop asks now and then. */
export function followPending(db: Db, outbox: Outbox) {
  for (const charge of charges.find(db, { status: 'pending' })) {
    const isNews = provider.ask(db, charge.providerChargeId).status !== 'pending';
    if (isNews) followCharge({ db, outbox }, charge);
  }
}
