import type { CashSession } from '@torvi/contracts';
import { users } from '../../accounts/users.ts';
import type { Db } from '../../database/database.ts';
import type { Call } from '../../server/call.ts';
import { cashSessions, type StoredCashSession } from './cashSessions.ts';
import { cashAfterClosing, drawerOf } from './cashTotals.ts';

export function sessionRecord(call: Call, session: StoredCashSession): CashSession {
  const { db } = call;
  const { id, companyId, openedAt, closedAt, notes } = session;
  const { countedCashCents, expectedAtClosingCents } = session;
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
  const cashBeforeOpeningCents = cashBeforeOpening(db, session);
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
    ...(countedCashCents !== null &&
      expectedAtClosingCents !== null &&
      expectedAtClosingCents !== expectedCashCents && {
        differenceAtClosingCents: countedCashCents - expectedAtClosingCents,
      }),
    ...(closedAt && { cashAfterClosingCents: cashAfterClosing(db, companyId, closedAt) }),
    ...(cashBeforeOpeningCents !== 0 && { cashBeforeOpeningCents }),
    notes,
    totals,
    movements,
  };
}

/**
 * Returns the cash that the opening amount lacks, because the user has entered the amount that was counted at the last
 * closing.
 */
function cashBeforeOpening(
  db: Db,
  { companyId, openedAt, openingAmountCents }: StoredCashSession,
): number {
  const last = cashSessions.first(
    db,
    { companyId, isOpen: false, openedAt: { before: openedAt } },
    { order: '-openedAt' },
  );
  if (!last?.closedAt || last.countedCashCents !== openingAmountCents) return 0;
  return cashAfterClosing(db, companyId, last.closedAt);
}
