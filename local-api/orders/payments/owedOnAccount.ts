import { sumOf } from '@torvi/contracts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { orders, type StoredOrder } from '../orders.ts';
import { paymentsInForce } from './paymentState.ts';

/** What a customer took on her account with this sale and has not paid yet: she pays the oldest debt first. */
export function owedOnAccountCents(db: Db, order: StoredOrder): number {
  const takenCents = takenOnAccountCents(order);
  if (takenCents === 0) return 0;
  const { balanceCents = 0 } = customers.get(db, order.customerId) ?? {};
  if (balanceCents >= 0) return 0;
  const since = order.completedAt ?? order.createdAt;
  const later = orders
    .find(db, {
      customerId: order.customerId,
      status: 'completed',
      completedAt: { from: since },
    })
    .filter(({ completedAt }) => completedAt !== since);
  return Math.max(0, Math.min(takenCents, -balanceCents - sumOf(later, takenOnAccountCents)));
}

const takenOnAccountCents = (order: StoredOrder): number =>
  sumOf(
    paymentsInForce(order).filter(({ method }) => method === 'store_credit'),
    ({ amountCents, refundedCents = 0 }) => amountCents - refundedCents,
  );
