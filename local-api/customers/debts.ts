import { groupedBy, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { moneyAllocator } from '../finance/moneyAllocator.ts';
import { accountEntries, isReversible } from './account.ts';
import type { StoredAccountEntry } from './StoredAccountEntry.ts';

interface Move {
  entry: StoredAccountEntry;
  amountCents: number;
}

/** Part of a customer's debt. `orderId` null: entered by hand. `paidBy` null: not paid yet. */
export interface Debt {
  orderId: string | null;
  amountCents: number;
  paidBy: StoredAccountEntry | null;
}

/**
 * Returns all debts that a customer ever had, from purchases and from entries by hand, and the payments that settled
 * them. A payment settles the oldest debt first.
 */
export function debtHistoryOf(db: Db, customerId: string): Debt[] {
  const entries = accountEntries
    .find(db, { customerId }, { order: 'createdAt' })
    .filter((entry) => entry.orderId !== null || isReversible(entry));
  const moves = [...groupedBy(entries, ({ id, orderId }) => orderId ?? id).values()]
    .flatMap(offsetWithinOrder)
    .sort((a, b) => a.entry.createdAt.localeCompare(b.entry.createdAt));
  applyAdjustments(
    moves.filter(({ entry }) => !entry.orderId && entry.type !== 'payment'),
    entries,
  );

  const pay = moneyAllocator<{ entry: Debt['paidBy']; amountCents: number }>([
    ...moves.filter(({ entry }) => entry.deltaCents > 0),
    // This last item has no payment and no limit. All debts that the payments don't cover are assigned to it.
    { entry: null, amountCents: Number.POSITIVE_INFINITY },
  ]);
  return moves
    .filter(({ entry }) => entry.deltaCents < 0)
    .flatMap(({ entry: { orderId }, amountCents }) =>
      pay(amountCents).map(({ entry: paidBy, ...part }) => ({ ...part, orderId, paidBy })),
    );
}

/**
 * Offsets the purchases, returns and cancellations of one order against each other. Returns the entries that remain. So
 * a return reduces the debt of its own order first, not the customer's oldest debt.
 */
function offsetWithinOrder(entries: readonly StoredAccountEntry[]): Move[] {
  const cents = sumOf(entries, ({ deltaCents }) => deltaCents);
  const moves = entries
    .filter(({ deltaCents }) => deltaCents * cents > 0)
    .map((entry) => ({ entry, amountCents: Math.abs(entry.deltaCents) }));
  return moneyAllocator(moves)(Math.abs(cents));
}

/**
 * Subtracts each adjustment from the earlier entries that it corrects: those that users entered by hand, the latest
 * first. The rest of the adjustment counts like a payment or a new debt.
 *
 * If the customer has owed nothing at some time, all entries before that time are paid. An adjustment that lowers the
 * debt therefore skips them.
 */
function applyAdjustments(noted: readonly Move[], entries: readonly StoredAccountEntry[]) {
  for (const [index, correction] of noted.entries()) {
    const { type, deltaCents, createdAt } = correction.entry;
    if (type !== 'adjustment') continue;
    const earlier = entries.filter((entry) => entry.createdAt < createdAt);
    const even = earlier.findLast(({ balanceAfterCents }) => balanceAfterCents >= 0);
    const isWrong = ({ entry }: Move) =>
      entry.deltaCents * deltaCents < 0 &&
      (deltaCents < 0 || entry.createdAt >= (even?.createdAt ?? ''));
    for (const wrong of noted.slice(0, index).filter(isWrong).reverse()) {
      const cents = Math.min(wrong.amountCents, correction.amountCents);
      wrong.amountCents -= cents;
      correction.amountCents -= cents;
    }
  }
}
