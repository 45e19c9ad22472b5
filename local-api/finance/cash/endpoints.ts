import { randomUUID } from 'node:crypto';
import {
  type CashSession,
  cashCloseSchema,
  cashMovementSchema,
  cashOpenSchema,
  cashSessionListQuerySchema,
  joined,
  supplierPaymentReason,
  todayInZone,
} from '@torvi/contracts';
import { supplierCashNotification } from '../../notifications/newNotifications.ts';
import { notifyUnlessPermitted } from '../../notifications/notify.ts';
import type { Call } from '../../server/call.ts';
import { endpoint } from '../../server/endpoint.ts';
import { momentsOf } from '../../server/lists.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { cashSessions, currentCashSession, type StoredCashSession } from './cashSessions.ts';
import { drawerOf } from './cashTotals.ts';
import { sessionRecord } from './sessionRecord.ts';

const access = 'cash.operate';
const reading = { anyOf: ['cash.operate', 'finance.view'] } as const;

export const cashEndpoints = [
  endpoint('GET /finance/cash/current', { access: reading, maxSeen: 1 }, (call) => {
    const session = currentCashSession(call.db, call.storeId);
    return session ? sessionRecord(call, session) : null;
  }),

  endpoint('POST /finance/cash/open', { access, body: cashOpenSchema }, (call) => {
    if (currentCashSession(call.db, call.storeId)) {
      throw refuse.conflict('O caixa já está aberto. Atualize a tela.');
    }
    return keep(call, {
      ...call.body,
      id: randomUUID(),
      companyId: call.storeId,
      openedAt: new Date().toISOString(),
      openedById: call.member.userId,
      closedAt: null,
      closedById: null,
      countedCashCents: null,
      expectedAtClosingCents: null,
      movements: [],
    });
  }),

  endpoint('POST /finance/cash/movements', { access, body: cashMovementSchema }, (call) => {
    const { sessionId, ...typed } = call.body;
    const session = demandOpen(call, sessionId);
    call.auditAction = `cash.${typed.type}`;
    const movement = {
      ...typed,
      id: randomUUID(),
      createdAt: new Date().toISOString(),
      userId: call.member.userId,
    };
    // Only the start of the reason is compared, because users may have added the supplier's name to the suggested text.
    if (typed.type === 'withdrawal' && typed.reason?.startsWith(supplierPaymentReason)) {
      const today = todayInZone(currentStore(call).timezone);
      const news = supplierCashNotification(call.user.name, typed.amountCents, today);
      notifyUnlessPermitted(call, news, ['finance.manage']);
    }
    return keep(call, { ...session, movements: [...session.movements, movement] });
  }),

  endpoint('POST /finance/cash/close', { access, body: cashCloseSchema }, (call) => {
    const { sessionId, countedCashCents, notes } = call.body;
    const session = demandOpen(call, sessionId);
    call.subject = { records: cashSessions, before: session };
    const closed = {
      ...session,
      countedCashCents,
      notes: joined('\n', [session.notes, notes]) || null,
      closedAt: new Date().toISOString(),
      closedById: call.member.userId,
    };
    const { expectedCashCents: expectedAtClosingCents } = drawerOf(call.db, closed).totals;
    return keep(call, { ...closed, expectedAtClosingCents });
  }),

  endpoint(
    'GET /finance/cash/sessions',
    { access: reading, query: cashSessionListQuerySchema },
    (call) => {
      const { status } = call.query;
      const asked = {
        companyId: call.storeId,
        isOpen: status && status === 'open',
        openedAt: momentsOf(call.query, currentStore(call).timezone),
      };
      const order = status === 'closed' ? '-closedAt' : '-openedAt';
      return cashSessions.page(call.db, asked, { ...call.query, order }, (session) =>
        sessionRecord(call, session),
      );
    },
  ),

  endpoint('GET /finance/cash/sessions/:id', { access: reading }, (call) =>
    sessionRecord(call, call.named(cashSessions, 'Caixa não encontrado.')),
  ),
];

function demandOpen(call: Call, expectedId: string | undefined): StoredCashSession {
  const session = currentCashSession(call.db, call.storeId);
  if (!session) throw refuse.conflict('O caixa está fechado. Atualize a tela.');
  if (expectedId && expectedId !== session.id) {
    throw refuse.conflict('Este caixa já foi fechado e outro foi aberto. Atualize a tela.');
  }
  return session;
}

function keep(call: Call, session: StoredCashSession): CashSession {
  cashSessions.put(call.db, session);
  call.outbox.publish(session.companyId, 'cash.updated', {});
  return sessionRecord(call, session);
}
