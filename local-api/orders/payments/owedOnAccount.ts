import { isAtLeastPartlyPaid, sumOf } from '@torvi/contracts';
import { type Debt, debtsOf } from '../../customers/debts.ts';
import type { Db } from '../../database/database.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { isOnAccount } from './paymentState.ts';

/** Tells what a customer took on her account with a sale and has not paid yet. A list reads each account once. */
export function owedReader(db: Db): (order: StoredOrder) => number {
  const read = new Map<string, Debt[]>();
  return (order) => {
    const { id, customerId } = order;
    if (!customerId || !isOnAccount(order)) return 0;
    const debts = read.get(customerId) ?? debtsOf(db, customerId);
    read.set(customerId, debts);
    return sumOf(debts, ({ orderId, paidBy, amountCents }) =>
      orderId === id && !paidBy ? amountCents : 0,
    );
  };
}

/** Tells whether the shop has money of the customer for an order, which she may also have paid on her account. */
export function paidReader(db: Db): (order: StoredOrder) => boolean {
  const owedOf = owedReader(db);
  return (order) => isAtLeastPartlyPaid(order) || (isOnAccount(order) && owedOf(order) === 0);
}
