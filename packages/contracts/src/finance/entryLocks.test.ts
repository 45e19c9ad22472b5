/*
 * Checks which parts of an entry each kind of link locks, by laying one changed field over a
 * pending bill that has no locks.
 */
import { expect, test } from 'vitest';
import { entryLocks } from './entryLocks.ts';

const plain = {
  status: 'pending',
  transferId: null,
  reconciled: false,
  purchaseId: null,
  orderId: null,
  chargeId: null,
} as const;

test.each([
  ['a bill', {}, []],
  ['a canceled bill', { status: 'canceled' }, ['payment']],
  ['a bill of a purchase', { purchaseId: 'p1' }, ['amount', 'deletion']],
  ['money given back', { orderId: 'o1' }, ['payment', 'amount', 'deletion']],
  ['a payment of the site', { chargeId: 'c1' }, ['amount', 'deletion']],
  ['what the bank confirms', { reconciled: true }, ['payment', 'account', 'amount', 'deletion']],
  ['a side of a transfer', { transferId: 't1' }, ['payment', 'account', 'amount', 'deletion']],
] as const)('of %s (%o) this is locked: %o', (_, entry, locked) => {
  // Keeps the names of the locks that have a reason, in the key order payment, account, amount,
  // deletion. The expected lists must follow this order.
  const reasons = Object.entries(entryLocks({ ...plain, ...entry }));
  expect(reasons.flatMap(([name, reason]) => (reason ? [name] : []))).toEqual(locked);
});
