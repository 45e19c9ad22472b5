import { randomUUID } from 'node:crypto';
import {
  type DayKey,
  formatDayMonth,
  formatMoney,
  localDayKey,
  noonInZone,
  type PurchaseInstallment,
  type PurchasePayable,
  sumOf,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { accountOfBill } from '../finance/accounts.ts';
import { builtInCategory } from '../finance/categories.ts';
import {
  entries,
  foreseenCentsOf,
  paymentFieldsOf,
  plainEntry,
  type StoredEntry,
} from '../finance/entries.ts';
import { unpayEntry } from '../finance/saveEntry.ts';
import { refuse } from '../server/refusal.ts';
import { stores } from '../stores/stores.ts';
import { type StoredPurchase, titleOf, totalsOf } from './purchases.ts';

/** Returns the entries in the books for a purchase, in the order of its installments. */
export const payablesOf = (db: Db, { id }: Pick<StoredPurchase, 'id'>): StoredEntry[] =>
  entries.find(db, { purchaseId: id }).sort((a, b) => (a.installment ?? 0) - (b.installment ?? 0));

const isOpen = ({ status, reconciled }: StoredEntry) => status === 'pending' && !reconciled;

/** Tells whether everything owed for a purchase is paid. False if nothing was owed: prices may still be missing. */
export function isSettled(db: Db, purchase: StoredPurchase): boolean {
  const owed = payablesOf(db, purchase);
  return owed.length > 0 && !owed.some(isOpen);
}

const isInForce = ({ status }: StoredEntry) => status !== 'canceled';

/** Returns the installments as they are in the books, where due dates may have changed and installments may be paid. */
export function currentPlan(db: Db, purchase: StoredPurchase): PurchaseInstallment[] {
  const { installments, status } = purchase;
  if (installments.length === 0 || status === 'draft' || status === 'canceled') return installments;
  return payablesOf(db, purchase).filter(isInForce).map(installmentOf);
}

/** Returns an entry as an installment, without late fees that were added from the bank statement. */
const installmentOf = (entry: StoredEntry): PurchaseInstallment => ({
  dueDate: entry.dueDate,
  amountCents: foreseenCentsOf(entry),
  paid: entry.status === 'paid',
});

/**
 * Updates the entries in the books to the cost and payment plan of a purchase, and returns how many entries are new. An
 * installment that is already paid must stay in the plan, or the plan is refused. If the plan marks it as unpaid, its
 * entry is reopened.
 *
 * `before`: the purchase before its change. Undefined: it was a draft and has no entries yet.
 */
export function syncPayables(
  db: Db,
  purchase: StoredPurchase,
  at: string,
  before?: StoredPurchase,
): number {
  const owed = payablesOf(db, purchase).filter(isInForce);
  const open = owed.filter(isOpen);
  const settled = owed.filter((entry) => !isOpen(entry));
  const today = localDayKey(at, stores.get(db, purchase.companyId)?.timezone);
  const plan = planOf(purchase, settled, open[0]?.dueDate ?? today);

  // Finds the installment of each paid entry by due date and amount.
  const places = new Map<PurchaseInstallment, StoredEntry>();
  for (const entry of settled) {
    const place = plan.find((each) => !places.has(each) && isFor(entry, each));
    if (!place) throw refuse.unprocessable(mustStay(entry));
    places.set(place, entry);
  }

  let created = 0;
  plan.forEach((installment, index) => {
    const { dueDate, amountCents } = installment;
    const settled = places.get(installment);
    const isTakenBack = settled?.status === 'paid' && !installment.paid;
    const known = (isTakenBack ? unpayEntry({ db }, settled) : settled) ?? open.shift();
    if (!known) created += 1;
    const entry = known ? followed(known, purchase, before) : newEntry(db, purchase, at);
    const isPaidNow = installment.paid && isOpen(entry);
    entries.put(db, {
      ...entry,
      dueDate,
      amountCents: entry.reconciled ? entry.amountCents : amountCents,
      installment: index + 1,
      installments: plan.length,
      ...(isPaidNow && paidFields(db, entry, dueDate < today ? dueDate : null, at)),
    });
  });
  for (const { id } of open) entries.remove(db, id);
  return created;
}

/** Returns the fields of a paid entry. `day`: date of the payment. Null: it was paid now. */
export function paidFields(db: Db, entry: StoredEntry, day: DayKey | null, now: string) {
  const zone = stores.get(db, entry.companyId)?.timezone;
  return {
    status: 'paid',
    paidAt: day ? noonInZone(day, zone) : now,
    paidOn: day ?? localDayKey(now, zone),
    accountId: accountOfBill(db, entry),
    before: paymentFieldsOf(entry),
  } as const;
}

const isFor = (entry: StoredEntry, { dueDate, amountCents }: PurchaseInstallment) =>
  entry.dueDate === dueDate && foreseenCentsOf(entry) === amountCents;

const mustStay = ({ dueDate, ...entry }: StoredEntry) =>
  `A parcela de ${formatMoney(foreseenCentsOf(entry))} de ${formatDayMonth(dueDate)} já foi paga ou conciliada: mantenha-a no plano de pagamento.`;

/**
 * Returns the installments of a purchase. Without a plan, all that isn't paid yet is due on `dueDate`. Refuses a plan
 * that doesn't add up to the purchase's total.
 */
function planOf(
  purchase: StoredPurchase,
  settled: readonly StoredEntry[],
  dueDate: DayKey,
): readonly PurchaseInstallment[] {
  const { totalCents } = totalsOf(purchase);
  if (totalCents < 0) throw refuse.unprocessable('O desconto passa do valor da compra.');
  const { installments } = purchase;
  const total = formatMoney(totalCents);
  if (installments.length > 0) {
    const sumCents = sumOf(installments, centsOf);
    if (sumCents === totalCents) return installments;
    throw refuse.unprocessable(
      `As parcelas somam ${formatMoney(sumCents)}, e a compra custa ${total}.`,
    );
  }
  const settledCents = sumOf(settled, foreseenCentsOf);
  const amountCents = totalCents - settledCents;
  if (amountCents < 0) {
    throw refuse.unprocessable(
      `Já foram pagos ${formatMoney(settledCents)}, e a compra custaria só ${total}.`,
    );
  }
  const rest = amountCents > 0 ? [{ dueDate, amountCents, paid: false }] : [];
  return [...settled.map(installmentOf), ...rest];
}

const centsOf = ({ amountCents }: { amountCents: number }) => amountCents;

function newEntry(db: Db, purchase: StoredPurchase, createdAt: string) {
  const { companyId, id, supplierId, supplierName, invoiceNumber, paymentMethod } = purchase;
  return {
    ...plainEntry,
    id: randomUUID(),
    companyId,
    createdAt,
    type: 'expense',
    origin: 'purchase',
    description: titleOf(purchase),
    // The income statement leaves this category out, because goods become a cost only when they are sold.
    categoryId: builtInCategory(db, companyId, 'suppliers').id,
    purchaseId: id,
    groupId: id,
    supplierId,
    supplierName,
    documentNumber: invoiceNumber,
    paymentMethod,
    dueDate: '',
    amountCents: 0,
  } satisfies StoredEntry;
}

/**
 * Returns an entry with the changes of its purchase. Fields that the purchase didn't change stay as they are in the
 * books.
 */
function followed(
  entry: StoredEntry,
  purchase: StoredPurchase,
  before: StoredPurchase = purchase,
): StoredEntry {
  const { supplierId, supplierName, invoiceNumber, paymentMethod } = purchase;
  const hasNewSupplier = supplierId !== before.supplierId;
  return changed(entry, {
    supplierId,
    supplierName,
    description: hasNewSupplier ? titleOf(purchase) : undefined,
    documentNumber: invoiceNumber === before.invoiceNumber ? undefined : invoiceNumber,
    paymentMethod:
      paymentMethod === before.paymentMethod || !isOpen(entry) ? undefined : paymentMethod,
  });
}

export function cancelPayables(db: Db, purchase: StoredPurchase) {
  for (const entry of payablesOf(db, purchase)) {
    if (isOpen(entry)) entries.put(db, { ...entry, status: 'canceled' });
  }
}

export function payableRecord(entry: StoredEntry, today: DayKey): PurchasePayable {
  const { id, installment, installments, dueDate, amountCents, status } = entry;
  return {
    id,
    installment: installment ?? 1,
    installments: installments ?? 1,
    dueDate,
    amountCents,
    status,
    overdue: status === 'pending' && dueDate < today,
  };
}
