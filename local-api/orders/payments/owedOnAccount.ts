import { groupedBy, sumOf } from '@torvi/contracts';
import { accountEntries, isReversible } from '../../customers/account.ts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import type { StoredOrder } from '../orders.ts';
import { paymentsInForce } from './paymentState.ts';

/**
 * What a customer still owes of each debt, by the sale or else by the entry that made it. She pays the oldest first, so
 * her balance is what is left of the latest ones, whether she bought something or the shop noted them by hand.
 */
export function openDebts(db: Db, customerId: string, since = ''): ReadonlyMap<string, number> {
  const { balanceCents = 0 } = customers.get(db, customerId) ?? {};
  if (balanceCents >= 0) return new Map();
  const createdAt = { from: since };
  const entries = accountEntries.find(db, { customerId, createdAt }, { order: 'createdAt' });
  // What she brought back made the debt of its sale smaller.
  const debts = groupedBy(entries.filter(isReversible), ({ id, orderId }) => orderId ?? id);
  let leftCents = -balanceCents;
  return new Map(
    [...debts].reverse().map(([id, moved]) => {
      const debtCents = -sumOf(moved, ({ deltaCents }) => deltaCents);
      const openCents = Math.max(0, Math.min(leftCents, debtCents));
      leftCents -= openCents;
      return [id, openCents];
    }),
  );
}

/** What a customer took on her account with this sale and has not paid yet. */
export function owedOnAccountCents(db: Db, order: StoredOrder): number {
  const isOnAccount = paymentsInForce(order).some(({ method }) => method === 'store_credit');
  if (!isOnAccount || !order.customerId) return 0;
  // Whatever came before it changes nothing for this one.
  return openDebts(db, order.customerId, order.createdAt).get(order.id) ?? 0;
}
