import { sumOf } from '@torvi/contracts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import type { StoredOrder } from '../orders.ts';
import { paymentsInForce } from './paymentState.ts';

/** What a customer took on her account with this sale and has not paid yet, as far as her account still shows a debt. */
export function owedOnAccountCents(db: Db, order: StoredOrder): number {
  const onAccount = paymentsInForce(order).filter(({ method }) => method === 'store_credit');
  if (onAccount.length === 0) return 0;
  const { balanceCents = 0 } = customers.get(db, order.customerId) ?? {};
  const takenCents = sumOf(
    onAccount,
    ({ amountCents, refundedCents = 0 }) => amountCents - refundedCents,
  );
  return Math.max(0, Math.min(takenCents, -balanceCents));
}
