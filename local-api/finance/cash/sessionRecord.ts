import type { CashSession } from '@torvi/contracts';
import { users } from '../../accounts/users.ts';
import type { Call } from '../../server/call.ts';
import type { StoredCashSession } from './cashSessions.ts';
import { drawerOf } from './cashTotals.ts';

export function sessionRecord(call: Call, session: StoredCashSession): CashSession {
  const { db } = call;
  const { id, openedAt, closedAt, countedCashCents, notes } = session;
  const nameOf = (userId: string | null) => users.get(db, userId)?.name ?? null;
  const { totals, refunds } = drawerOf(db, session);
  const movements = [
    ...session.movements.map(({ userId, ...movement }) => ({
      ...movement,
      userName: nameOf(userId),
    })),
    ...refunds,
  ].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
  const { expectedCashCents } = totals;
  return {
    id,
    status: closedAt ? 'closed' : 'open',
    openedAt,
    closedAt,
    openedByName: nameOf(session.openedById),
    closedByName: nameOf(session.closedById),
    expectedCashCents,
    countedCashCents,
    differenceCents: countedCashCents === null ? null : countedCashCents - expectedCashCents,
    notes,
    totals,
    movements,
  };
}
