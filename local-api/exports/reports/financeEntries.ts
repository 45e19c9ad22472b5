/*
 * Defines the export of payable and receivable entries by due date. The generator converts the
 * period to local days, reads the matching entries and merges each one's record with its payment
 * day. The columns then replace codes by labels and give expenses a negative sign, so that the
 * total is the net amount.
 */
import {
  entryOriginLabels,
  entryStatusLabels,
  type FinanceEntry,
  localDayKey,
  paymentMethodLabels,
  signedCentsOf,
} from '@torvi/contracts';
import { entries, type StoredEntry } from '../../finance/entries.ts';
import { entryReader } from '../../finance/entryRecord.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { day, money, report, text } from '../report.ts';

/**
 * `paidOn` is taken from the stored entry and added to the record for the column "Pago em".
 */
type ListedEntry = FinanceEntry & Pick<StoredEntry, 'paidOn'>;

export const financeEntriesReport = report<ListedEntry>({
  type: 'finance-entries',
  label: 'Lançamentos financeiros',
  description: 'Contas a pagar e a receber (por vencimento).',
  fileName: 'lancamentos',
  right: 'finance.view',
  usesPeriod: true,
  looksAhead: true,
  *rows(call, period) {
    const { db, storeId: companyId } = call;
    const store = currentStore(call);
    // Due dates are days, but the period has moments, so both ends become days in the store's
    // timezone. At UTC-3, 2026-04-01T03:00Z as `before` becomes 2026-04-01, and 31 March is the
    // last day included.
    const dueDate = {
      from: localDayKey(period.from, store.timezone),
      before: localDayKey(period.before, store.timezone),
    };
    // Created once and used for all entries of the export.
    const read = entryReader(db, store);
    const asked = { companyId, transferId: null, dueDate };
    for (const entry of entries.each(db, asked, { order: 'dueDate' })) {
      yield { ...read(entry), paidOn: entry.paidOn };
    }
  },
  columns: [
    day('Vencimento', (entry) => entry.dueDate),
    day('Pago em', (entry) => entry.paidOn),
    text('Descrição', (entry) => entry.description, { width: 32 }),
    text('Tipo', ({ type }) => (type === 'income' ? 'Receita' : 'Despesa'), { width: 9 }),
    text('Situação', (entry) => entryStatusLabels[entry.displayStatus], { width: 11 }),
    text('Categoria', (entry) => entry.categoryName, { width: 20 }),
    text('Fornecedor ou pagador', (entry) => entry.supplierName ?? entry.counterparty, {
      width: 24,
    }),
    text('Conta', (entry) => entry.accountName, { inSheetsOnly: true }),
    text('Forma', ({ paymentMethod }) => paymentMethod && paymentMethodLabels[paymentMethod], {
      inSheetsOnly: true,
    }),
    text('Documento', (entry) => entry.documentNumber, { inSheetsOnly: true }),
    text('Origem', (entry) => entryOriginLabels[entry.origin], { inSheetsOnly: true, width: 22 }),
    day('Competência', (entry) => entry.effectiveCompetenceDate, { inSheetsOnly: true }),
    text('Observação', (entry) => entry.notes, { inSheetsOnly: true, width: 30 }),
    money('Valor', signedAmount, { isSummed: true }),
  ],
});

/**
 * Returns the amount, negative for expenses. Null: the entry is canceled and must not count when users add up the
 * column.
 */
function signedAmount(entry: FinanceEntry): number | null {
  // Null gives an empty cell, which `totalsOf` adds as 0. An expense of 12000 cents gives -12000
  // and appears as -120 in the cell.
  return entry.status === 'canceled' ? null : signedCentsOf(entry);
}
