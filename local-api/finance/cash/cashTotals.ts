import {
  addDays,
  type CashMovement,
  type CashTotals,
  creditMethod,
  formatOrderNumber,
  groupedBy,
  isPaidWithCredit,
  paymentMethodLabels,
  sumOf,
} from '@torvi/contracts';
import { accountEntries } from '../../customers/account.ts';
import type { Db } from '../../database/database.ts';
import { orders } from '../../orders/orders.ts';
import { entries } from '../entries.ts';
import { type StoredTaking, takings } from '../takings.ts';
import { cashSessions, type StoredCashSession } from './cashSessions.ts';

interface CashBack {
  id: string;
  orderId: string | null;
  amountCents: number;
  at: string;
}

export interface Drawer {
  totals: CashTotals;
  /** Cash given back for returned pieces, and for canceled sales of earlier sessions. */
  refunds: (CashMovement & { type: 'withdrawal' })[];
}

/**
 * Calculates the totals and refunds of a cash session. They aren't stored, since offline sales of the session may
 * arrive after it was closed.
 */
export function drawerOf(db: Db, session: StoredCashSession): Drawer {
  const { companyId, openedAt } = session;
  const period = { from: openedAt, before: session.closedAt ?? undefined };
  const received = takings.find(db, { companyId, paidAt: period });
  const isBack = ({ amountCents }: StoredTaking) => amountCents <= 0;
  const backs = new Set(received.filter(isBack).map(({ id }) => id));
  // Payments that were received and reversed in the same session count neither as sales nor as refunds.
  const isReversed = (taking: StoredTaking) => isBack(taking) || backs.has(`${taking.id}:back`);
  const sales = received.filter(({ kind }) => kind === 'sale');
  const sold = sales.filter((taking) => !isReversed(taking));

  const refunds = joined([
    ...canceledCash(sales.filter(isReversed)),
    ...returnedCash(db, companyId, period),
  ]).map(({ id, orderId, amountCents, at }) => ({
    id,
    type: 'withdrawal' as const,
    amountCents,
    reason: reasonOf(orders.get(db, orderId)?.number),
    createdAt: at,
    userName: null,
  }));

  const fiado = received.filter(({ kind }) => kind === 'fiado');
  const isCash = ({ method }: StoredTaking) => method === 'cash';
  const moved = (type: CashMovement['type']) =>
    sumOf(
      session.movements.filter((each) => each.type === type),
      ({ amountCents }) => amountCents,
    );

  const cashSalesCents = sumOf(sold.filter(isCash), ({ amountCents }) => amountCents);
  const fiadoReceivedCashCents = sumOf(fiado.filter(isCash), ({ amountCents }) => amountCents);
  const depositsCents = moved('deposit');
  const withdrawalsCents = moved('withdrawal') + sumOf(refunds, ({ amountCents }) => amountCents);
  const { openingAmountCents, closedAt } = session;
  /**
   * Tells whether a sale was canceled before the session was closed. Later cancellations don't change a closed session.
   */
  const isUndone = (at: string | null | undefined) => Boolean(at && (!closedAt || at < closedAt));
  const onAccount = accountEntries
    .find(db, { companyId, createdAt: period })
    .filter((entry) => entry.type === 'charge' && entry.orderId && !isUndone(entry.canceledAt));
  const counted = [
    ...sold,
    ...onAccount.map((entry) => ({
      orderId: entry.orderId,
      method: 'store_credit' as const,
      ...(isPaidWithCredit(entry) && { label: creditMethod.label, isByCredit: true }),
      amountCents: -entry.deltaCents,
    })),
  ];
  return {
    refunds,
    totals: {
      openingAmountCents,
      cashSalesCents,
      fiadoReceivedCashCents,
      depositsCents,
      withdrawalsCents,
      expectedCashCents:
        openingAmountCents +
        cashSalesCents +
        fiadoReceivedCashCents +
        depositsCents -
        withdrawalsCents,
      salesCount: new Set(counted.map(({ orderId }) => orderId)).size,
      byMethod: byMethodOf(counted),
      inProgressCents: inProgressCentsOf(db, counted),
      changeGivenCents: sumOf(sold, ({ changeCents }) => changeCents),
      fiadoReceivedCents: sumOf(fiado, ({ amountCents }) => amountCents),
      feesCents: sumOf(sold, ({ feeCents }) => feeCents),
    },
  };
}

/**
 * Returns the cash that customers paid after a session was closed and before the next one was opened, minus what they
 * got back. It belongs to no session.
 */
export function cashAfterClosing(db: Db, companyId: string, closedAt: string): number {
  const next = cashSessions.first(
    db,
    { companyId, openedAt: { from: closedAt } },
    { order: 'openedAt' },
  );
  const period = { from: closedAt, before: next?.openedAt };
  const received = takings.groups(
    db,
    { companyId, paidAt: period, method: 'cash' },
    { by: [], sum: ['amountCents'] },
  );
  const refunds = returnedCash(db, companyId, period);
  return (
    sumOf(received, ({ amountCents }) => amountCents) -
    sumOf(refunds, ({ amountCents }) => amountCents)
  );
}

const reasonOf = (number: number | undefined) =>
  number === undefined ? 'Dinheiro devolvido' : `Devolução da venda ${formatOrderNumber(number)}`;

/**
 * Adds up the refunds of each order. When a sale is canceled after a return, only the rest of its cash leaves the
 * drawer.
 */
const joined = (backs: readonly CashBack[]): CashBack[] =>
  [...groupedBy(backs, ({ orderId }) => orderId).values()].flatMap((ofOrder) => {
    const amountCents = sumOf(ofOrder, (back) => back.amountCents);
    return amountCents === 0 ? [] : ofOrder.slice(-1).map((back) => ({ ...back, amountCents }));
  });

const canceledCash = (backs: readonly StoredTaking[]): CashBack[] =>
  backs
    .filter(({ method }) => method === 'cash')
    .map(({ id, orderId, amountCents, paidAt }) => ({
      id,
      orderId,
      amountCents: -amountCents,
      at: paidAt,
    }));

function returnedCash(
  db: Db,
  companyId: string,
  { from, before }: { from: string; before: string | undefined },
): CashBack[] {
  // `from` and `before` are UTC times, but `paidOn` is a day in the store's time zone. The two may differ by a day, so
  // the search includes one more day on each side.
  const paidOn = {
    from: addDays(from.slice(0, 10), -1),
    before: before && addDays(before.slice(0, 10), 2),
  };
  return entries
    .find(db, { companyId, origin: 'order', paidOn })
    .flatMap(({ id, orderId, amountCents, paidAt, paymentMethod }) => {
      const isInside = paidAt !== null && paidAt >= from && (!before || paidAt < before);
      if (!isInside || paymentMethod !== 'cash') return [];
      return [{ id, orderId, amountCents, at: paidAt }];
    });
}

/** Returns how much of the payments belongs to orders that aren't completed yet. */
function inProgressCentsOf(
  db: Db,
  payments: readonly { orderId: string | null; amountCents: number }[],
): number {
  const paidIds = new Set(payments.flatMap(({ orderId }) => orderId ?? []));
  const isInProgress = { completedAt: null, status: { not: 'canceled' } } as const;
  const found = orders.find(db, { id: { oneOf: [...paidIds] }, ...isInProgress });
  const ids = new Set<string | null>(found.map(({ id }) => id));
  return sumOf(
    payments.filter(({ orderId }) => ids.has(orderId)),
    ({ amountCents }) => amountCents,
  );
}

type SoldByMethod = CashTotals['byMethod'][number];

function byMethodOf(
  payments: readonly (Omit<SoldByMethod, 'label'> & { label?: string })[],
): SoldByMethod[] {
  const byLabel = new Map<string, SoldByMethod>();
  for (const payment of payments) {
    const { method, label = paymentMethodLabels[method], isByCredit = false } = payment;
    const amountCents = payment.amountCents + (byLabel.get(label)?.amountCents ?? 0);
    byLabel.set(label, { method, label, isByCredit, amountCents });
  }
  return [...byLabel.values()].sort((a, b) => b.amountCents - a.amountCents);
}
