import { groupedBy, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { moneyAllocator } from '../finance/moneyAllocator.ts';
import { accountEntries, isReversible } from './account.ts';
import type { StoredAccountEntry } from './StoredAccountEntry.ts';

interface Move {
  entry: StoredAccountEntry;
  amountCents: number;
}

/** A part of what a customer took on her account, and what paid it, if anything has. */
export interface Debt {
  orderId: string | null;
  amountCents: number;
  paidBy: StoredAccountEntry | null;
}

/** What a customer ever owed, whether she bought something or the shop noted it by hand. She pays the oldest first. */
export function debtsOf(db: Db, customerId: string): Debt[] {
  const entries = accountEntries
    .find(db, { customerId }, { order: 'createdAt' })
    .filter((entry) => entry.orderId !== null || isReversible(entry));
  const moves = [...groupedBy(entries, ({ id, orderId }) => orderId ?? id).values()]
    .flatMap(outcomeOf)
    .sort((a, b) => a.entry.createdAt.localeCompare(b.entry.createdAt));
  putRight(
    moves.filter(({ entry }) => !entry.orderId && entry.type !== 'payment'),
    entries,
  );

  const pay = moneyAllocator<{ entry: Debt['paidBy']; amountCents: number }>([
    ...moves.filter(({ entry }) => entry.deltaCents > 0),
    // Nothing has paid the rest yet.
    { entry: null, amountCents: Number.POSITIVE_INFINITY },
  ]);
  return moves
    .filter(({ entry }) => entry.deltaCents < 0)
    .flatMap(({ entry: { orderId }, amountCents }) =>
      pay(amountCents).map(({ entry: paidBy, ...part }) => ({ ...part, orderId, paidBy })),
    );
}

/** What is brought back or canceled settles its own purchase before any other. */
function outcomeOf(entries: readonly StoredAccountEntry[]): Move[] {
  const cents = sumOf(entries, ({ deltaCents }) => deltaCents);
  const moves = entries
    .filter(({ deltaCents }) => deltaCents * cents > 0)
    .map((entry) => ({ entry, amountCents: Math.abs(entry.deltaCents) }));
  return moneyAllocator(moves)(Math.abs(cents));
}

/**
 * An adjustment corrects what was noted by hand before it, the latest first: only the rest is for purchases. What she
 * owed before her account was last even has been paid.
 */
function putRight(noted: readonly Move[], entries: readonly StoredAccountEntry[]) {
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
