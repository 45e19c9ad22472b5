import { randomUUID } from 'node:crypto';
import { type OnlinePaymentMethod, paymentConfirmableUntil } from '@torvi/contracts';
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
  refundedCents: number;
  /** When the money went back without the shop's doing: the customer disputed it, or it was refunded there. */
  takenBackAt?: string | null;
  /** When the shop took it back. What the customer paid before that counts. */
  canceledAt: string | null;
  /** Why the customer's bank said no. */
  refusal: string | null;
}

const providerCharges = new Collection('provider_charges', {
  columns: ({ takenBackAt = null }: ProviderCharge) => ({ takenBackAt }),
  indexes: [['takenBackAt']],
});

type NewCharge = Pick<ProviderCharge, 'method' | 'amountCents' | 'expiresAt' | 'paysAt'>;

/** What the provider keeps of a payment. */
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

  /** How a charge stands at this moment. */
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

  /** Whether the charge can no longer be paid: not when the customer was faster. */
  cancel(db: Db, id: string): boolean {
    if (provider.ask(db, id).status === 'paid') return false;
    // A payment on its way through the banks may arrive all the same.
    providerCharges.change(db, id, { canceledAt: new Date().toISOString(), paysAt: null });
    return true;
  },

  refund(db: Db, id: string, refundedCents: number) {
    providerCharges.change(db, id, { refundedCents });
  },

  /** Lets the customer pay now, for who tries it out. */
  pay(db: Db, id: string) {
    providerCharges.change(db, id, { paysAt: new Date().toISOString() });
  },

  /** Lets the money go back to the customer, as after a dispute, without the shop's doing. */
  takeBack(db: Db, id: string) {
    const refundedCents = providerCharges.get(db, id)?.amountCents;
    providerCharges.change(db, id, { refundedCents, takenBackAt: new Date().toISOString() });
  },

  /** The charges whose money went back in that way. */
  takenBack: (db: Db): string[] =>
    providerCharges.find(db, { takenBackAt: { not: null } }).map(({ id }) => id),

  /** Lets the customer's bank say no. */
  refuse(db: Db, id: string, refusal = 'O banco não autorizou o pagamento.') {
    providerCharges.change(db, id, { refusal, paysAt: null });
  },
};
