import { bookAccountEntry } from '../customers/account.ts';
import { customers, type StoredCustomer } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { bookOnCustomerAccount } from '../orders/payments/payments.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import type { Deal } from './deals.ts';
import { momentOf } from './moments.ts';

interface Debtor {
  name: string;
  /** Number of the customer's latest purchases that were made on account. Of these, the last `owed` ones are unpaid. */
  onCredit: number;
  owed: number;
  isNearLimit?: true;
}

const debtors: readonly Debtor[] = [
  { name: 'Sabrina Góes', onCredit: 2, owed: 1, isNearLimit: true },
  { name: 'Daniela Pires', onCredit: 5, owed: 2 },
  { name: 'Renata Xavier', onCredit: 3, owed: 1 },
  { name: 'Eduardo Vaz', onCredit: 3, owed: 2 },
  { name: 'Maurício Salles', onCredit: 2, owed: 0 },
];

/** Returns the orders, with the latest ones of some regular customers changed to purchases on account. */
export function withCredit(deals: readonly Deal[]): Deal[] {
  const inTime = deals.toSorted((a, b) => a.createdAt.localeCompare(b.createdAt));
  const onCredit = new Set(
    debtors.flatMap((debtor) =>
      inTime
        .filter(
          ({ customer, source, method }) =>
            customer?.name === debtor.name && source === 'pos' && method,
        )
        .slice(-debtor.onCredit),
    ),
  );
  return deals.map((deal) => (onCredit.has(deal) ? { ...deal, method: 'store_credit' } : deal));
}

/** Books purchases on the customer accounts, and the payments that customers have made since. */
export function addCreditAccounts(
  db: Db,
  known: readonly StoredCustomer[],
  orders: readonly StoredOrder[],
) {
  for (const { name, owed, isNearLimit } of debtors) {
    const id = known.find((customer) => customer.name === name)?.id ?? '';
    const purchases = orders.filter(
      ({ customerId, payments }) =>
        customerId === id && payments.some(({ method }) => method === 'store_credit'),
    );
    for (const [index, purchase] of purchases.entries()) {
      bookOnCustomerAccount(db, purchase, purchase.payments, purchase.sellerId);
      if (index < purchases.length - owed) payOff(db, purchase, purchases[index + 1]);
    }
    const debtCents = -(customers.get(db, id)?.balanceCents ?? 0);
    const creditLimitCents = Math.ceil(debtCents / 50_00) * 50_00;
    if (isNearLimit) customers.change(db, id, { creditLimitCents });
  }
  const exchanged = known.find(({ name }) => name === 'Camila Duarte');
  if (!exchanged) return;
  bookAccountEntry(db, exchanged.id, {
    type: 'adjustment',
    deltaCents: 59_90,
    note: 'Vale-troca: blusa com defeito',
    userId: null,
    createdAt: momentOf(5, 0.4),
  });
}

/** Books the payment for a purchase on account. The customer pays when she comes for her next purchase. */
function payOff(
  db: Db,
  { customerId, totalCents, sellerId }: StoredOrder,
  next: StoredOrder | undefined,
) {
  bookAccountEntry(db, customerId ?? '', {
    type: 'payment',
    deltaCents: totalCents,
    paymentMethod: totalCents > 100_00 ? 'pix' : 'cash',
    userId: sellerId,
    createdAt: next?.createdAt ?? momentOf(0, 1),
  });
}
