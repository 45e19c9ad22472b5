import { isAtLeastPartlyPaid, sumOf } from '@torvi/contracts';
import { type Debt, debtHistoryOf } from '../../customers/debts.ts';
import type { Db } from '../../database/database.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { isOnAccount } from './paymentState.ts';

/**
 * Returns a function that tells how much the customer still owes for an order on her account. It reads each account
 * only once.
 */
export function owedReader(db: Db): (order: StoredOrder) => number {
  const read = new Map<string, Debt[]>();
  return (order) => {
    const { id, customerId } = order;
    if (!customerId || !isOnAccount(order)) return 0;
    const debts = read.get(customerId) ?? debtHistoryOf(db, customerId);
    read.set(customerId, debts);
    return sumOf(debts, ({ orderId, paidBy, amountCents }) =>
      orderId === id && !paidBy ? amountCents : 0,
    );
  };
}

/**
 * Returns a function that tells whether an order is at least partly paid. Fiado counts once the customer has settled it
 * on her account.
 */
export function anyPaymentReader(db: Db): (order: StoredOrder) => boolean {
  const owedOf = owedReader(db);
  return (order) => isAtLeastPartlyPaid(order) || (isOnAccount(order) && owedOf(order) === 0);
}
