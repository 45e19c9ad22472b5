import { randomUUID } from 'node:crypto';
import type { OnlinePaymentMethod } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/**
 * The payment service that stands in for a real one: it keeps charges of its own, which customers pay at the
 * moment that was agreed when they were made. The shop only learns of that by asking.
 */
interface ProviderCharge {
  id: string;
  method: OnlinePaymentMethod;
  amountCents: number;
  expiresAt: string | null;
  /** When the customer pays; null when she never does. */
  paysAt: string | null;
  isRefunded: boolean;
  /** When the shop took it back. What the customer paid before that counts. */
  canceledAt: string | null;
}

const providerCharges = new Collection<ProviderCharge>('provider_charges');

type NewCharge = Omit<ProviderCharge, 'id' | 'isRefunded' | 'canceledAt'>;

export const provider = {
  create: (db: Db, charge: NewCharge) =>
    providerCharges.put(db, {
      ...charge,
      id: `sim_${randomUUID()}`,
      isRefunded: false,
      canceledAt: null,
    }),

  /** How a charge stands at this moment. */
  ask(db: Db, id: string, now = Date.now()) {
    const charge = providerCharges.get(db, id);
    if (!charge) throw new Error(`The provider knows no charge ${id}`);
    const { paysAt, expiresAt, isRefunded, canceledAt, amountCents } = charge;
    const isPaid = paysAt !== null && Date.parse(paysAt) <= now;
    const hasExpired = !isPaid && expiresAt !== null && Date.parse(expiresAt) <= now;
    const feeCents = Math.round(amountCents * 0.0099);
    return {
      status: isRefunded
        ? 'refunded'
        : isPaid
          ? 'paid'
          : canceledAt
            ? 'canceled'
            : hasExpired
              ? 'expired'
              : 'pending',
      paidAt: isPaid ? paysAt : null,
      feeCents,
      netCents: amountCents - feeCents,
    } as const;
  },

  /** Whether the charge can no longer be paid: not when the customer was faster. */
  cancel(db: Db, id: string): boolean {
    if (provider.ask(db, id).status === 'paid') return false;
    // A payment on its way through the banks may arrive all the same.
    providerCharges.change(db, id, { canceledAt: new Date().toISOString(), paysAt: null });
    return true;
  },

  refund(db: Db, id: string) {
    providerCharges.change(db, id, { isRefunded: true });
  },

  /** Lets the customer pay now, for who tries it out. */
  pay(db: Db, id: string) {
    providerCharges.change(db, id, { paysAt: new Date().toISOString() });
  },
};
