import { sumOf } from '@torvi/contracts';
import { accountEntries, isGift } from '../../customers/account.ts';
import { type Debt, debtsOf } from '../../customers/debts.ts';
import type { Db } from '../../database/database.ts';
import { orders } from '../../orders/orders.ts';

interface Moments {
  from: string;
  before: string;
}

/** What counted as sold, and the shop gave up between two moments. What it had noted by hand was never income. */
export function struckOffCents(db: Db, companyId: string, { from, before }: Moments): number {
  const struckOff = customersGivenTo(db, companyId, { from, before })
    .flatMap((customerId) => debtsOf(db, customerId))
    .filter((debt) => {
      const moments = momentsOf(db, debt);
      return moments.every((at) => at < before) && moments.some((at) => at >= from);
    });
  return sumOf(struckOff, ({ amountCents }) => amountCents);
}

/** Whoever got something at that time, or had got it before and bought then: nobody else's account needs to be read. */
function customersGivenTo(db: Db, companyId: string, { from, before }: Moments): string[] {
  const gifts = { companyId, isGift: true };
  const givenTo = (createdAt: Partial<Moments>) =>
    accountEntries
      .groups(db, { ...gifts, createdAt }, { by: ['customerId'] })
      .map(({ customerId }) => customerId);
  const sold = [
    { status: 'completed', completedAt: { from, before } },
    { status: 'canceled' },
  ] as const;
  const buyers = givenTo({ before: from }).filter(
    (customerId) => orders.count(db, { customerId, anyOf: sold }) > 0,
  );
  return [...new Set([...givenTo({ from, before }), ...buyers])];
}

/** It has happened by the later of them: a debt waits for whoever strikes it off, and credit for what it pays. */
function momentsOf(db: Db, { orderId, paidBy }: Debt): string[] {
  if (!paidBy || !isGift(paidBy)) return [];
  const order = orders.get(db, orderId);
  const soldAt = order?.status === 'canceled' ? order.canceledAt : order?.completedAt;
  return soldAt ? [soldAt, paidBy.createdAt] : [];
}
