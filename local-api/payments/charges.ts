import { type Charge, type PaymentProvider, roundHalfUp } from '@torvi/contracts';
import { customerUrl } from '../catalog/catalogUrls.ts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';
import { orders } from '../orders/orders.ts';
import { keptCentsOf, paymentStateOf } from '../orders/payments/paymentState.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { gateways } from './gateways.ts';
import { refundableCents } from './refundableCents.ts';

/** A charge as it is stored. Order number and customer name are read from the order. */
export interface StoredCharge
  extends Omit<Charge, 'orderNumber' | 'customerName' | 'order' | 'canRefund' | 'refundableCents'> {
  companyId: string;
  providerChargeId: string;
  provider: PaymentProvider;
  words: string;
  customerPhone: string | null;
}

export const charges = new Collection('charges', {
  columns: (charge: StoredCharge) => ({
    companyId: charge.companyId,
    orderId: charge.orderId,
    status: charge.status,
    method: charge.method,
    provider: charge.provider,
    createdAt: charge.createdAt,
    canceledAt: charge.canceledAt,
    providerChargeId: charge.providerChargeId,
    ...keptOf(charge),
    words: searchText(charge.words),
    similarText: similarText(`#${charge.words}`, charge.customerPhone),
  }),
  indexes: [
    ['orderId', 'createdAt'],
    [
      'companyId',
      'createdAt',
      'status',
      'method',
      'provider',
      'keptCents',
      'keptFeeCents',
      'words',
    ],
    ['companyId', 'similarText'],
    ['status', 'canceledAt', 'method'],
    ['providerChargeId'],
  ],
});

/** Returns the fields in which the search looks for a charge: number and customer of its order. */
export const searchedFields = ({ number, customerName, customerPhone }: StoredOrder) => ({
  words: `${number} ${customerName ?? ''}`,
  customerPhone,
});

export function renameCharges(db: Db, order: StoredOrder) {
  for (const { id } of charges.find(db, { orderId: order.id })) {
    charges.change(db, id, searchedFields(order));
  }
}

/** Saves the customer's phone number with each charge, so that the search finds charges by phone. */
export function migrateChargePhones(db: Db) {
  for (const { id, orderId } of charges.all(db)) {
    const order = orders.get(db, orderId);
    if (order) charges.change(db, id, searchedFields(order));
  }
}

export const feeOfPart = (
  { amountCents, feeCents }: { amountCents: number; feeCents: number | null },
  partCents: number,
): number => roundHalfUp(((feeCents ?? 0) * partCents) / amountCents);

/** Returns how much of a charge the store keeps, and the fee for that. A refund may have been partial. */
function keptOf(charge: StoredCharge) {
  const { status, amountCents, refundedCents = amountCents } = charge;
  const keptCents = status === 'refunded' ? amountCents - refundedCents : amountCents;
  return { keptCents, keptFeeCents: feeOfPart(charge, keptCents) };
}

/** Tells whether the store still has an account at the charge's provider. Refunds need it. */
export const hasAccountFor = (db: Db, { companyId, provider }: StoredCharge) =>
  gateways.first(db, { companyId, provider }) !== undefined;

export function chargeRecord(db: Db, charge: StoredCharge, order: StoredOrder): Charge {
  const { companyId, provider, words, customerPhone, checkoutUrl, ...record } = charge;
  const backCents = refundableCents(charge, order);
  // A charge needs no warning once nothing is left to pay or to give back.
  const isSettled =
    charge.status === 'paid'
      ? backCents === 0
      : order.status === 'canceled'
        ? keptCentsOf(order) >= 0
        : paymentStateOf(order).dueCents === 0;
  return {
    ...record,
    alert: isSettled ? null : charge.alert,
    // Stored as a path, because the simulator's payment page is on this server.
    checkoutUrl: checkoutUrl && customerUrl(db, checkoutUrl),
    orderNumber: order.number,
    customerName: order.customerName,
    canRefund: backCents > 0 && hasAccountFor(db, charge),
    refundableCents: backCents,
  };
}

export const chargesOf = (db: Db, order: StoredOrder): Charge[] =>
  charges
    .find(db, { orderId: order.id }, { order: 'createdAt' })
    .map((charge) => chargeRecord(db, charge, order));

export function orderOfCharge(db: Db, charge: StoredCharge): StoredOrder {
  const order = orders.get(db, charge.orderId);
  if (!order) throw new Error(`No order for charge ${charge.id}`);
  return order;
}
