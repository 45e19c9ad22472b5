import { randomUUID } from 'node:crypto';
import {
  type DayKey,
  formatDayMonth,
  formatMoney,
  type PurchaseInstallment,
  type PurchasePayable,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { accountToPayFrom } from '../finance/accounts.ts';
import { builtInCategory } from '../finance/categories.ts';
import { entries, plainEntry, type StoredEntry } from '../finance/entries.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import { type StoredPurchase, totalsOf } from './purchases.ts';

/** What is owed for a purchase, in the order of its plan. */
export const payablesOf = (db: Db, { id }: Pick<StoredPurchase, 'id'>): StoredEntry[] =>
  entries.find(db, { purchaseId: id }).sort((a, b) => (a.installment ?? 0) - (b.installment ?? 0));

const isOpen = ({ status, reconciled }: StoredEntry) => status === 'pending' && !reconciled;

/**
 * Brings the shop's books in line with what a purchase costs and how it is to be paid. What was paid stays, so
 * a plan that leaves it out is refused. Returns how many entries are new.
 */
export function followPlan(call: Call, purchase: StoredPurchase): number {
  const { db } = call;
  const today = todayInZone(openStore(call).timezone);
  const kept = payablesOf(db, purchase).filter(({ status }) => status !== 'canceled');
  const open = kept.filter(isOpen);
  const plan = planOf(purchase, kept[0]?.dueDate ?? today);

  // Each entry that was paid stands for the installment of its day and amount.
  const paid = kept.filter((entry) => !isOpen(entry));
  const places = new Map<PurchaseInstallment, StoredEntry>();
  for (const entry of paid) {
    const place = plan.find((each) => !places.has(each) && isFor(entry, each));
    if (!place) throw refuse.unprocessable(mustStay(entry));
    places.set(place, entry);
  }

  let created = 0;
  plan.forEach((installment, index) => {
    const entry = places.get(installment) ?? open.shift();
    if (!entry) created += 1;
    const isPaid = entry?.status === 'paid';
    entries.put(db, {
      ...(entry ?? { ...plainEntry, id: randomUUID(), createdAt: new Date().toISOString() }),
      ...factsOf(call, purchase),
      dueDate: installment.dueDate,
      amountCents: installment.amountCents,
      installment: index + 1,
      installments: plan.length,
      ...(installment.paid && !isPaid && paidOn(call, purchase, today)),
    });
  });
  for (const { id } of open) entries.remove(db, id);
  return created;
}

const isFor = ({ dueDate, amountCents }: StoredEntry, installment: PurchaseInstallment) =>
  dueDate === installment.dueDate && amountCents === installment.amountCents;

const mustStay = ({ amountCents, dueDate }: StoredEntry) =>
  `A parcela de ${formatMoney(amountCents)} de ${formatDayMonth(dueDate)} já foi paga ou conciliada: mantenha-a no plano de pagamento.`;

/** Without a plan, the whole is due at once. What costs nothing leaves nothing to pay. */
function planOf(purchase: StoredPurchase, dueDate: DayKey): readonly PurchaseInstallment[] {
  const { totalCents } = totalsOf(purchase);
  const { installments } = purchase;
  if (installments.length === 0) {
    return totalCents > 0 ? [{ dueDate, amountCents: totalCents, paid: false }] : [];
  }
  const sumCents = installments.reduce((sum, { amountCents }) => sum + amountCents, 0);
  if (sumCents === totalCents) return installments;
  const [sum, total] = [sumCents, totalCents].map((cents) => formatMoney(cents));
  throw refuse.unprocessable(`As parcelas somam ${sum}, e a compra custa ${total}.`);
}

function factsOf(call: Call, purchase: StoredPurchase) {
  const { companyId, id, number, supplierId, supplierName, invoiceNumber } = purchase;
  return {
    companyId,
    type: 'expense',
    origin: 'purchase',
    description: supplierName ? `Compra #${number} - ${supplierName}` : `Compra #${number}`,
    // Goods are no expense: they count in the result when they are sold.
    categoryId: builtInCategory(call.db, companyId, 'suppliers').id,
    purchaseId: id,
    supplierId,
    supplierName,
    documentNumber: invoiceNumber,
    paymentMethod: purchase.paymentMethod,
    groupId: id,
  } as const;
}

function paidOn(call: Call, { companyId, paymentMethod }: StoredPurchase, today: DayKey) {
  const accountId = accountToPayFrom(call.db, companyId, paymentMethod)?.id ?? null;
  return { status: 'paid', paidAt: new Date().toISOString(), paidOn: today, accountId } as const;
}

/** What was not paid yet will not be. */
export function cancelPayables(call: Call, purchase: StoredPurchase) {
  for (const entry of payablesOf(call.db, purchase)) {
    if (isOpen(entry)) entries.put(call.db, { ...entry, status: 'canceled' });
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
