import { randomUUID } from 'node:crypto';
import { addDays, supplierPaymentReason } from '@torvi/contracts';
import type { StoredUser } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts, type StoredAccount } from '../finance/accounts.ts';
import { cashSessions, type StoredCashSession } from '../finance/cash/cashSessions.ts';
import { drawerOf } from '../finance/cash/cashTotals.ts';
import { addTransfer } from '../finance/transferEndpoints.ts';
import type { StoredStore } from '../stores/stores.ts';
import { isClosedOn, momentOf, today } from './moments.ts';

/** Cash in the drawer at opening time, in cents. */
const changeCents = 200_00;
/** Differences between counted and expected cash. The key tells how many business days ago the session was. */
const eveningsWithDifference = new Map([
  [3, { cents: -15_00, notes: 'Faltou troco de uma venda da tarde' }],
  [6, { cents: 2_50, notes: null }],
]);
const keptFor = 16;

/** Adds a cash session for each business day of the last weeks. Today's is open; the others are counted and closed. */
export function addCashSessions(db: Db, companyId: string, team: readonly StoredUser[]) {
  const openDays = Array.from({ length: keptFor + 1 }, (_, daysAgo) => daysAgo).filter(
    (daysAgo) => !isClosedOn(addDays(today(), -daysAgo)),
  );
  for (const [evening, daysAgo] of [...openDays.entries()].reverse()) {
    const userId = team[evening % 3]?.id ?? '';
    // Opening and closing times differ a little from day to day.
    const early = 0.01 + ((evening * 3) % 5) / 200;
    const late = 0.01 + ((evening * 5) % 7) / 200;
    const session: StoredCashSession = {
      id: randomUUID(),
      companyId,
      openedAt: momentOf(daysAgo, -early),
      openedById: userId,
      openingAmountCents: changeCents,
      closedAt: daysAgo > 0 ? momentOf(daysAgo, 1 + late) : null,
      closedById: daysAgo > 0 ? userId : null,
      countedCashCents: null,
      expectedAtClosingCents: null,
      notes: null,
      movements: [
        {
          id: randomUUID(),
          type: 'deposit',
          amountCents: 50_00,
          reason: 'Troco adicional',
          createdAt: momentOf(daysAgo, 0.1),
          userId,
        },
        {
          id: randomUUID(),
          type: 'withdrawal',
          amountCents: 100_00,
          reason: supplierPaymentReason,
          createdAt: momentOf(daysAgo, 0.5),
          userId: team[0]?.id ?? '',
        },
      ],
    };
    cashSessions.put(db, daysAgo > 0 ? counted(db, session, evening) : session);
  }
}

function counted(db: Db, session: StoredCashSession, evening: number): StoredCashSession {
  const { expectedCashCents } = drawerOf(db, session).totals;
  const off = eveningsWithDifference.get(evening);
  return {
    ...session,
    countedCashCents: expectedCashCents + (off?.cents ?? 0),
    expectedAtClosingCents: expectedCashCents,
    notes: off?.notes ?? null,
  };
}

const depositsCents = [
  1_350_00, 1_500_00, 1_250_00, 1_450_00, 1_300_00, 1_400_00, 1_350_00, 1_300_00, 800_00,
];

/** Adds weekly transfers of cash to the bank account, starting with the latest. */
export function addDeposits(db: Db, store: StoredStore, to: StoredAccount) {
  const from = financeAccounts.find(db, { companyId: store.id }).find(({ isDefault }) => isDefault);
  if (!from) return;
  for (const [week, amountCents] of depositsCents.entries()) {
    const date = addDays(today(), -2 - 7 * week);
    const description = week === 1 ? 'Depósito do caixa no banco' : null;
    addTransfer(db, store, { from, to, amountCents, date, description, notes: null });
  }
}
