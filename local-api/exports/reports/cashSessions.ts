/*
 * Defines the export of a period's cash sessions, one line per session in the order of their
 * opening. The generator walks the stored sessions, turns each into a record with its totals, and
 * the columns read their values from that record.
 */
import type { CashSession } from '@torvi/contracts';
import { cashSessions } from '../../finance/cash/cashSessions.ts';
import { sessionRecord } from '../../finance/cash/sessionRecord.ts';
import { moment, money, report, text } from '../report.ts';

export const cashSessionsReport = report<CashSession>({
  type: 'cash-sessions',
  label: 'Fechamentos de caixa',
  description: 'Aberturas, sangrias, suprimentos e conferência do caixa.',
  fileName: 'caixas',
  right: 'finance.view',
  usesPeriod: true,
  // The period filters on `openedAt`, so a session opened on 31 March and closed on 1 April
  // belongs to March.
  *rows(call, openedAt) {
    const asked = { companyId: call.storeId, openedAt };
    for (const session of cashSessions.each(call.db, asked, { order: 'openedAt' })) {
      // The record is built when the writer asks for the next row, so an aborted request spares
      // the work for the remaining sessions.
      yield sessionRecord(call, session);
    }
  },
  columns: [
    moment('Abertura', (session) => session.openedAt),
    moment('Fechamento', (session) => session.closedAt),
    text('Aberto por', (session) => session.openedByName, { inSheetsOnly: true }),
    text('Fechado por', (session) => session.closedByName),
    money('Troco inicial', ({ totals }) => totals.openingAmountCents),
    money('Vendas em dinheiro', ({ totals }) => totals.cashSalesCents, { isSummed: true }),
    money('Fiado em dinheiro', ({ totals }) => totals.fiadoReceivedCashCents, { isSummed: true }),
    money('Suprimentos', ({ totals }) => totals.depositsCents, { isSummed: true }),
    money('Sangrias', ({ totals }) => totals.withdrawalsCents, { isSummed: true }),
    money('Esperado', (session) => session.expectedCashCents),
    money('Contado', (session) => session.countedCashCents),
    money('Diferença', (session) => session.differenceCents, { isSummed: true }),
    text('Observação', (session) => session.notes, { inSheetsOnly: true, width: 30 }),
  ],
});
