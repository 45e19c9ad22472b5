import { randomUUID } from 'node:crypto';
import {
  addMonths,
  type BatchResult,
  type EntryCreateResult,
  entryBatchSchema,
  entryDeleteQuerySchema,
  entryListQuerySchema,
  entryLocks,
  entryPaySchema,
  financeEntryChangeSchema,
  financeEntrySchema,
  maxEntriesAtOnce,
  type OutputOf,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { Refusal, refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import { accountOfBill } from './accounts.ts';
import { deleteEntry } from './deleteEntry.ts';
import { entries, entryFacts, plainEntry, type StoredEntry } from './entries.ts';
import { entryReader } from './entryRecord.ts';
import { listEntries } from './listEntries.ts';
import { payEntry, saveEntry, unpayEntry } from './saveEntry.ts';

const access = 'finance.manage';
const reading = 'finance.view';

export const financeEntryEndpoints = [
  endpoint('GET /finance/entries', { access: reading, query: entryListQuerySchema }, listEntries),

  endpoint(
    'POST /finance/entries',
    { access, body: financeEntrySchema },
    (call): EntryCreateResult => {
      const { repeatMonths, ...first } = call.body;
      const isSeries = repeatMonths > 1;
      const groupId = isSeries ? randomUUID() : null;
      const saved = Array.from({ length: repeatMonths }, (_, month) => {
        const entry: StoredEntry = {
          ...plainEntry,
          id: randomUUID(),
          companyId: call.storeId,
          type: first.type,
          description: first.description,
          amountCents: first.amountCents,
          dueDate: first.dueDate,
          accountId: first.accountId,
          paymentMethod: first.paymentMethod,
          groupId,
          installment: isSeries ? month + 1 : null,
          installments: isSeries ? repeatMonths : null,
          createdAt: new Date().toISOString(),
        };
        // If the first entry is already paid, the entries of the later months are still unpaid.
        const later = { paid: false, paidAt: null, competenceDate: laterMonth(first, month) };
        return saveEntry(call, entry, {
          ...first,
          dueDate: addMonths(first.dueDate, month),
          ...(month > 0 && later),
        });
      });
      // The activity log lists a series under its first entry, but without "1 de 3".
      const [named] = saved;
      call.auditRecord = named && { ...named, installment: null };
      call.auditFacts = named && entryFacts(named);
      return { entries: saved.map(entryReader(call.db, currentStore(call))) };
    },
  ),

  endpoint('GET /finance/entries/:id', { access: reading, maxSeen: maxEntriesAtOnce }, (call) =>
    recordOf(call, open(call)),
  ),

  endpoint('PATCH /finance/entries/:id', { access, body: financeEntryChangeSchema }, (call) =>
    recordOf(call, saveEntry(call, open(call), call.body)),
  ),

  endpoint('DELETE /finance/entries/:id', { access, query: entryDeleteQuerySchema }, (call) => {
    const entry = open(call);
    demandDeletable(entry);
    const { scope } = call.query;
    const others = scope === 'one' || !entry.groupId ? [] : seriesOf(call, entry);
    const wanted = others.filter(
      (each) =>
        each.id !== entry.id &&
        (scope === 'all' || (each.installment ?? 0) > (entry.installment ?? 0)) &&
        // Reconciled entries stay, since the bank statement confirms them.
        !each.reconciled,
    );
    for (const each of [entry, ...wanted]) deleteEntry(call, each);
    return { deleted: wanted.length + 1 };
  }),

  endpoint('POST /finance/entries/:id/pay', { access, body: entryPaySchema }, (call) => {
    const { db, storeId: companyId } = call;
    // If the payment form sends no account, the default account is used, not the account saved in the entry.
    const accountId = call.body.accountId ?? accountOfBill(db, { companyId });
    return recordOf(call, payEntry(call, open(call), { ...call.body, accountId }));
  }),

  endpoint('POST /finance/entries/:id/unpay', { access }, (call) =>
    recordOf(call, unpayEntry(call, open(call))),
  ),

  endpoint('POST /finance/entries/batch', { access, body: entryBatchSchema }, (call) => {
    const result: BatchResult = { affected: 0, skipped: [] };
    for (const id of new Set(call.body.ids)) {
      try {
        call.attempt(() => changeAndLog(call, id));
        result.affected += 1;
      } catch (refusal) {
        if (!(refusal instanceof Refusal)) throw refusal;
        result.skipped.push({ reason: refusal.message });
      }
    }
    return result;
  }),
];

const missing = 'Lançamento não encontrado.';
const open = (call: Call) => call.named(entries, missing);

const recordOf = (call: Call, entry: StoredEntry) =>
  entryReader(call.db, currentStore(call))(entry);

const seriesOf = (call: Call, { companyId, groupId }: StoredEntry) =>
  entries.find(call.db, { companyId, groupId });

function laterMonth({ competenceDate }: Pick<StoredEntry, 'competenceDate'>, months: number) {
  return competenceDate && addMonths(competenceDate, months);
}

function demandDeletable(entry: StoredEntry) {
  const reason = entryLocks(entry).deletion;
  if (reason) throw refuse.unprocessable(reason);
}

type BatchCall = Call<OutputOf<typeof entryBatchSchema>>;

const auditActions = {
  pay: 'finance_entry.paid',
  unpay: 'finance_entry.unpaid',
  recategorize: 'finance_entry.updated',
} as const;

function changeAndLog(call: BatchCall, id: string) {
  const before = call.find(entries, id);
  if (!before) throw refuse.notFound(missing);
  const { ids, action, ...sent } = call.body;
  if (action === 'delete') {
    demandDeletable(before);
    deleteEntry(call, before);
  } else {
    const of = change(call, before, action);
    log(call, auditActions[action], { before, of, sent });
  }
}

function change(call: BatchCall, entry: StoredEntry, action: keyof typeof auditActions) {
  const { paidAt, accountId, categoryId } = call.body;
  switch (action) {
    case 'pay':
      return payEntry(call, entry, { paidAt, accountId });
    case 'unpay':
      return unpayEntry(call, entry);
    case 'recategorize':
      return saveEntry(call, entry, { categoryId });
  }
}
