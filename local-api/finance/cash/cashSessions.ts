import type { CashMovement } from '@torvi/contracts';
import { Collection } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';

export interface StoredCashSession {
  id: string;
  companyId: string;
  openedAt: string;
  openedById: string;
  openingAmountCents: number;
  closedAt: string | null;
  closedById: string | null;
  countedCashCents: number | null;
  /** Cash that was expected at closing. Null: the drawer is open, or an older version has closed it. */
  expectedAtClosingCents: number | null;
  notes: string | null;
  movements: (Omit<CashMovement, 'userName'> & { userId: string })[];
}

export const cashSessions = new Collection('cash_sessions', {
  columns: ({ companyId, openedAt, closedAt }: StoredCashSession) => ({
    companyId,
    isOpen: closedAt === null,
    openedAt,
    closedAt,
  }),
  indexes: [['companyId', 'isOpen', 'openedAt', 'closedAt']],
  plain: { expectedAtClosingCents: null },
});

/** Returns the open cash session. A store has at most one. */
export const currentCashSession = (db: Db, companyId: string): StoredCashSession | undefined =>
  cashSessions.first(db, { companyId, isOpen: true });
