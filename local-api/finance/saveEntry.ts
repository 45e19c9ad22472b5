import {
  entryLocks,
  type financeEntryChangeSchema,
  localDayKey,
  noonInZone,
  type OutputOf,
  todayInZone,
} from '@torvi/contracts';
import { customers } from '../customers/customers.ts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { purchases } from '../purchases/purchases.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { accountOfBill, financeAccounts, requireActiveAccount } from './accounts.ts';
import { financeCategories } from './categories.ts';
import { type EntryPayment, entries, paymentFieldsOf, type StoredEntry } from './entries.ts';

type SentEntry = OutputOf<typeof financeEntryChangeSchema>;

/** Saves a new or changed entry. `paid` also marks it as paid or unpaid. Fields that weren't sent keep their values. */
export function saveEntry(
  call: Call,
  entry: StoredEntry,
  { paid, paidAt, ...sent }: SentEntry,
): StoredEntry {
  demandReferences(call, sent, sent.type ?? entry.type);
  demandFree(entry, { paid, paidAt, ...sent });
  const wasPaid = entry.status === 'paid';
  const isPaid = paid ?? wasPaid;
  const base = wasPaid && !isPaid ? reopened(call.db, entry) : entry;
  const next = withoutFieldsOfOtherType(call.db, changed(base, sent));
  const supplier = call.find(suppliers, next.supplierId);
  const named = { ...next, supplierName: supplier?.name ?? null };
  if (!isPaid) return entries.put(call.db, named);

  const moment = wasPaid && !paidAt ? {} : momentOf(call, paidAt);
  const before = wasPaid ? entry.before : paymentFieldsOf(entry);
  const accountId = (wasPaid ? named.accountId : sent.accountId) ?? accountOfBill(call.db, named);
  // An entry that is already paid may keep its account, even if the account has been archived since.
  if (accountId && (!wasPaid || accountId !== entry.accountId))
    requireActiveAccount(call, accountId);
  return entries.put(call.db, { ...named, status: 'paid', ...moment, accountId, before });
}

/**
 * Removes a category of the other type (income or expense), and the supplier of an income. The app doesn't show them,
 * so users couldn't remove them.
 */
export function withoutFieldsOfOtherType<
  Row extends Pick<StoredEntry, 'type' | 'categoryId' | 'supplierId'>,
>(db: Db, row: Row): Row {
  const category = financeCategories.get(db, row.categoryId);
  return {
    ...row,
    categoryId: category && category.type !== row.type ? null : row.categoryId,
    supplierId: row.type === 'income' ? null : row.supplierId,
  };
}

interface Payment {
  paidAt?: string | undefined;
  accountId?: string | null | undefined;
  paymentMethod?: StoredEntry['paymentMethod'] | undefined;
}

/**
 * Marks an entry as paid. `accountId` null: uses the account saved in the entry, or else that of its payment method, or
 * else the default account.
 */
export function payEntry(
  call: Call,
  entry: StoredEntry,
  { paidAt, accountId, paymentMethod }: Payment,
): StoredEntry {
  demandUnlocked(entry);
  if (entry.status === 'paid') throw refuse.conflict('Este lançamento já está pago.');
  if (accountId) requireActiveAccount(call, accountId);
  const moment = momentOf(call, paidAt);
  const before = paymentFieldsOf(entry);
  const paid = changed(entry, { paymentMethod, status: 'paid', ...moment, before });
  return entries.put(call.db, { ...paid, accountId: accountId ?? accountOfBill(call.db, paid) });
}

export function unpayEntry({ db }: Pick<Call, 'db'>, entry: StoredEntry): StoredEntry {
  demandUnlocked(entry);
  if (entry.status !== 'paid') throw refuse.conflict('Este lançamento não está pago.');
  return entries.put(db, reopened(db, entry));
}

/** Returns the entry as it was before its payment. */
function reopened(db: Db, entry: StoredEntry): StoredEntry {
  const open = { status: 'pending', paidAt: null, paidOn: null } as const;
  const before = entry.before ?? { ...paymentFieldsOf(entry), ...open };
  return { ...withFormerPayment(db, entry, before), before: null };
}

export function withFormerPayment(
  db: Db,
  entry: StoredEntry,
  before: Pick<EntryPayment, 'accountId'> & Partial<EntryPayment>,
): StoredEntry {
  // The account from before the payment may have been deleted since.
  const accountId = financeAccounts.get(db, before.accountId)?.id ?? null;
  const former = { ...entry, ...before, accountId };
  // If the purchase was canceled meanwhile, its bill becomes canceled instead of unpaid.
  const isGivenUp = purchases.get(db, entry.purchaseId)?.status === 'canceled';
  return isGivenUp && former.status === 'pending' ? { ...former, status: 'canceled' } : former;
}

function demandFree(entry: StoredEntry, sent: SentEntry) {
  const { payment, account, amount } = entryLocks(entry);
  const differs = (name: 'type' | 'amountCents' | 'accountId') =>
    sent[name] !== undefined && sent[name] !== entry[name];
  const isOtherwisePaid = sent.paid !== undefined && sent.paid !== (entry.status === 'paid');
  const reason =
    ((isOtherwisePaid || sent.paidAt) && payment) ||
    (differs('accountId') && account) ||
    // Entries of a transfer can't be changed here at all.
    ((differs('type') || differs('amountCents') || entry.transferId) && amount);
  if (reason) throw refuse.unprocessable(reason);
}

function demandUnlocked(entry: StoredEntry) {
  const reason = entryLocks(entry).payment;
  if (reason) throw refuse.unprocessable(reason);
}

/**
 * Returns the time of a payment and its day in the store's time zone. An earlier day without a time gets noon. `paidAt`
 * absent or today: the current time.
 */
function momentOf(call: Call, paidAt?: string | null) {
  const { timezone } = currentStore(call);
  const today = todayInZone(timezone);
  if (!paidAt || paidAt === today) return { paidAt: new Date().toISOString(), paidOn: today };
  const isDay = paidAt.length === 10;
  const paidOn = isDay ? paidAt : localDayKey(paidAt, timezone);
  if (paidOn > today) throw refuse.fields({ paidAt: 'A data do pagamento não pode ser no futuro' });
  const moment = isDay ? noonInZone(paidAt, timezone) : new Date(paidAt).toISOString();
  return { paidAt: moment, paidOn };
}

/**
 * Refuses accounts, categories, suppliers and customers that the store doesn't have, and categories of the other entry
 * type.
 */
export function demandReferences(call: Call, sent: SentEntry, type: StoredEntry['type']) {
  if (sent.accountId && !call.find(financeAccounts, sent.accountId)) {
    throw refuse.missing({ accountId: 'Esta conta não existe mais.' });
  }
  const category = call.find(financeCategories, sent.categoryId);
  if (sent.categoryId && !category) {
    throw refuse.missing({ categoryId: 'Esta categoria não existe mais.' });
  }
  if (category && category.type !== type) {
    throw refuse.fields({ categoryId: 'A categoria é de outro tipo de lançamento.' });
  }
  if (sent.supplierId && !call.find(suppliers, sent.supplierId)) {
    throw refuse.missing({ supplierId: 'Este fornecedor não existe mais.' });
  }
  if (sent.customerId && !call.find(customers, sent.customerId)) {
    throw refuse.missing({ customerId: 'Este cliente não existe mais.' });
  }
}
