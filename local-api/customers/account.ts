import { randomUUID } from 'node:crypto';
import { ledgerEntryName } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { bookFiadoPayment } from '../finance/takings.ts';
import { customers } from './customers.ts';
import type { StoredAccountEntry } from './StoredAccountEntry.ts';

export const accountEntries = new Collection('account_entries', {
  columns: ({ companyId, customerId, orderId, createdAt }: StoredAccountEntry) => ({
    companyId,
    customerId,
    orderId,
    createdAt,
  }),
  indexes: [['customerId'], ['orderId'], ['companyId', 'createdAt']],
});

type NewEntry = Pick<StoredAccountEntry, 'type' | 'deltaCents' | 'userId'> &
  Partial<
    Pick<
      StoredAccountEntry,
      'paymentMethod' | 'methodId' | 'note' | 'isByCredit' | 'orderId' | 'orderNumber' | 'createdAt'
    >
  >;

/**
 * Books an entry and updates the customer's balance. All changes of a balance must use this function, so that the
 * balance always equals the sum of the entries.
 */
export function bookAccountEntry(db: Db, customerId: string, entry: NewEntry): StoredAccountEntry {
  const customer = customers.get(db, customerId);
  if (!customer) throw new Error('No such account to book on');
  const balanceCents = customer.balanceCents + entry.deltaCents;
  const lowersDebt = entry.deltaCents > 0;
  customers.change(db, customerId, {
    balanceCents,
    ...(lowersDebt && { debtLoweredAt: new Date().toISOString() }),
    // A deleted customer is restored, because the balance of a deleted customer couldn't be settled.
    deletedAt: null,
  });
  const booked = accountEntries.put(db, {
    paymentMethod: null,
    note: null,
    orderId: null,
    orderNumber: null,
    createdAt: new Date().toISOString(),
    ...entry,
    id: randomUUID(),
    companyId: customer.companyId,
    customerId,
    balanceAfterCents: balanceCents,
    canceledAt: null,
  });
  bookFiadoPayment(db, booked);
  return booked;
}

const reversalMark = 'Estorno:';

/** Changes "Estorno:" at the start of a typed note to "Estorno -", since "Estorno:" marks reversals. */
export const escapeReversalMark = (note: string | null) =>
  note?.startsWith(reversalMark) ? note.replace(':', ' -') : note;

/**
 * Rewords notes in older databases that users typed and that look like the notes of reversals. An entry is a real
 * reversal if another entry was canceled at the same moment.
 */
export function rewordTypedNotes(db: Db) {
  for (const { id: customerId } of customers.all(db)) {
    const entries = accountEntries.find(db, { customerId, orderId: null });
    const reversedAt = entries.map(({ canceledAt }) => Date.parse(canceledAt ?? ''));
    for (const { id, note, createdAt } of entries) {
      const isReversal = reversedAt.some((at) => Math.abs(at - Date.parse(createdAt)) < 1_000);
      if (!isReversal && note !== escapeReversalMark(note)) {
        accountEntries.change(db, id, { note: escapeReversalMark(note) });
      }
    }
  }
}

/** Cancels an entry by booking its opposite. Both stay on the statement. */
export function reverseEntry(db: Db, entry: StoredAccountEntry, userId: string) {
  const { customerId, deltaCents, orderId, orderNumber } = entry;
  const canceledAt = new Date().toISOString();
  bookFiadoPayment(db, accountEntries.change(db, entry.id, { canceledAt }));
  const note = `${reversalMark} ${ledgerEntryName(entry).toLowerCase()}`;
  const opposite = { type: 'adjustment', deltaCents: -deltaCents, note } as const;
  bookAccountEntry(db, customerId, { ...opposite, userId, orderId, orderNumber });
}

export function isReversible({ canceledAt, note }: StoredAccountEntry): boolean {
  return canceledAt === null && !note?.startsWith(reversalMark);
}
