import { randomUUID } from 'node:crypto';
import { type OnlinePaymentMethod, paymentConfirmableUntil } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/**
 * A charge at the simulated payment provider. The time at which the customer pays is set when the charge is created.
 * The store learns of the payment only by asking the provider.
 */
interface ProviderCharge {
  id: string;
  method: OnlinePaymentMethod;
  amountCents: number;
  expiresAt: string | null;
  /** Time at which the customer pays. Null: never. */
  paysAt: string | null;
  refundedCents: number;
  /** Time of a refund that the store didn't make, for example after the customer disputed the payment. */
  takenBackAt?: string | null;
  /** Time at which the store canceled the charge. An earlier payment still counts. */
  canceledAt: string | null;
  /** Reason for which the customer's bank refused the payment. Null: not refused. */
  refusal: string | null;
}

const providerCharges = new Collection('provider_charges', {
  columns: ({ takenBackAt = null }: ProviderCharge) => ({ takenBackAt }),
  indexes: [['takenBackAt']],
});

type NewCharge = Pick<ProviderCharge, 'method' | 'amountCents' | 'expiresAt' | 'paysAt'>;

/** Fee that the provider keeps of a payment, in cents. */
const feeOf: Record<OnlinePaymentMethod, (amountCents: number) => number> = {
  pix: (amountCents) => Math.round(amountCents * 0.0099),
  credit_card: (amountCents) => Math.round(amountCents * 0.0498),
  boleto: () => 3_49,
};

export const provider = {
  create: (db: Db, charge: NewCharge) =>
    providerCharges.put(db, {
      ...charge,
      id: `sim_${randomUUID()}`,
      refundedCents: 0,
      canceledAt: null,
      refusal: null,
    }),

  /** Returns the state of a charge at the time `now`. */
  ask(db: Db, id: string, now = Date.now()) {
    const charge = providerCharges.get(db, id);
    if (!charge) throw new Error(`The provider knows no charge ${id}`);
    const { method, paysAt, expiresAt, refundedCents, canceledAt, refusal, amountCents } = charge;
    const { takenBackAt = null } = charge;
    const isPaid = paysAt !== null && Date.parse(paysAt) <= now;
    const hasExpired = !isPaid && paymentConfirmableUntil({ method, expiresAt, canceledAt }) <= now;
    const feeCents = Math.min(feeOf[method](amountCents), amountCents);
    return {
      status:
        refundedCents > 0
          ? 'refunded'
          : isPaid
            ? 'paid'
            : canceledAt
              ? 'canceled'
              : refusal
                ? 'failed'
                : hasExpired
                  ? 'expired'
                  : 'pending',
      failureReason: isPaid ? null : refusal,
      paidAt: isPaid ? paysAt : null,
      takenBackAt,
      feeCents,
      netCents: amountCents - feeCents,
    } as const;
  },

  /** Cancels a charge. Returns false if the customer has already paid it. */
  cancel(db: Db, id: string): boolean {
    if (provider.ask(db, id).status === 'paid') return false;
    // Cancels only the planned payment. `pay` still works afterwards, because real payments may also arrive late.
    providerCharges.change(db, id, { canceledAt: new Date().toISOString(), paysAt: null });
    return true;
  },

  refund(db: Db, id: string, refundedCents: number) {
    providerCharges.change(db, id, { refundedCents });
  },

  /** Simulates that the customer pays now. */
  pay(db: Db, id: string) {
    providerCharges.change(db, id, { paysAt: new Date().toISOString() });
  },

  /** Simulates a refund that the store didn't make, as after a dispute. */
  takeBack(db: Db, id: string) {
    const refundedCents = providerCharges.get(db, id)?.amountCents;
    providerCharges.change(db, id, { refundedCents, takenBackAt: new Date().toISOString() });
  },

  /** Returns the ids of charges that were refunded without the store. */
  takenBack: (db: Db): string[] =>
    providerCharges.find(db, { takenBackAt: { not: null } }).map(({ id }) => id),

  refuse(db: Db, id: string, refusal = 'O banco não autorizou o pagamento.') {
    providerCharges.change(db, id, { refusal, paysAt: null });
  },
};
