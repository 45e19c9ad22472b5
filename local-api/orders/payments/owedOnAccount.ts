import { groupedBy, sumOf } from '@torvi/contracts';
import { accountEntries, isReversible } from '../../customers/account.ts';
import { customers } from '../../customers/customers.ts';
import type { StoredAccountEntry } from '../../customers/StoredAccountEntry.ts';
import type { Db } from '../../database/database.ts';
import type { StoredOrder } from '../orders.ts';
import { paymentsInForce } from './paymentState.ts';

/**
 * What a customer still owes of each debt, by the sale or else by the entry that made it. She pays the oldest first, so
 * her balance is what is left of the latest ones, whether she bought something or the shop noted them by hand.
 */
export function openDebts(db: Db, customerId: string): ReadonlyMap<string, number> {
  const { balanceCents = 0 } = customers.get(db, customerId) ?? {};
  if (balanceCents >= 0) return new Map();
  const latestFirst = accountEntries
    .find(db, { customerId }, { order: ['-createdAt', '-position'] })
    .filter(isReversible);
  const isDebt = ({ deltaCents }: StoredAccountEntry) => deltaCents < 0;
  // What she brought back made the debt of its sale smaller, but not a later one.
  const moves = [...latestFirst.filter(isDebt), ...latestFirst.filter((move) => !isDebt(move))];
  let leftCents = -balanceCents;
  return new Map(
    [...groupedBy(moves, ({ id, orderId }) => orderId ?? id)].map(([id, moved]) => {
      const debtCents = -sumOf(moved, ({ deltaCents }) => deltaCents);
      const openCents = Math.max(0, Math.min(leftCents, debtCents));
      leftCents -= openCents;
      return [id, openCents];
    }),
  );
}

/** Tells what a customer took on her account with a sale and has not paid yet. A list reads each account once. */
export function owedReader(db: Db): (order: StoredOrder) => number {
  const read = new Map<string, ReturnType<typeof openDebts>>();
  return (order) => {
    const { id, customerId } = order;
    const isOnAccount = paymentsInForce(order).some(({ method }) => method === 'store_credit');
    if (!isOnAccount || !customerId) return 0;
    const debts = read.get(customerId) ?? openDebts(db, customerId);
    read.set(customerId, debts);
    return debts.get(id) ?? 0;
  };
}
