import {
  addDays,
  type DayKey,
  groupedBy,
  laterDay,
  monthRange,
  type PaymentMethodType,
  paymentMethodLabels,
  type SoldAnswer,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { accountEntries, isReversible } from '../../customers/account.ts';
import { customers } from '../../customers/customers.ts';
import type { StoredAccountEntry } from '../../customers/StoredAccountEntry.ts';
import type { Db } from '../../database/database.ts';
import { inProgress } from '../../orders/orderFacts.ts';
import { orders } from '../../orders/orders.ts';
import { openDebts } from '../../orders/payments/owedOnAccount.ts';
import {
  paymentStateOf,
  paymentsInForce,
  sumOfPayments,
} from '../../orders/payments/paymentState.ts';
import { soldCentsOf } from '../../orders/returns/soldPieces.ts';
import { momentsOf } from '../../server/lists.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { receipts } from '../receipts.ts';
import type { SalesFigures } from './salesFigures.ts';

interface ToCome {
  /** What was struck off a customer's account never comes. */
  method: PaymentMethodType | 'unpaid' | 'forgiven';
  amountCents: number;
  until: DayKey | null;
}

/** What was sold in a month, and how much of that is still to come. */
export function soldAnswer(
  db: Db,
  store: StoredStore,
  month: string,
  { revenueCents, ordersCount, avgTicketCents, returnedCents }: SalesFigures,
): SoldAnswer & { unpaid: { count: number; amountCents: number } } {
  const missing = moneyToCome(db, store, month);
  const toCome = missing.filter(({ method }) => method !== 'forgiven');
  const forgivenCents = sumOfPayments(missing) - sumOfPayments(toCome);
  const toReceiveCents = sumOfPayments(toCome);
  const unpaid = toCome.filter(({ method }) => method === 'unpaid');
  return {
    title: 'Quanto a loja vendeu?',
    explanation: 'Conta a venda no dia em que foi concluída, paga ou não.',
    salesCents: revenueCents,
    ordersCount,
    avgTicketCents,
    receivedCents: revenueCents - toReceiveCents - forgivenCents,
    toReceiveCents,
    forgivenCents,
    reasons: reasonsOf(toCome),
    returnsCents: returnedCents,
    inProgress: ordersInProgress(db, store, month),
    unpaid: { count: unpaid.length, amountCents: sumOfPayments(unpaid) },
  };
}

function reasonsOf(toCome: readonly ToCome[]): SoldAnswer['reasons'] {
  const reasons = new Map<string, SoldAnswer['reasons'][number]>();
  for (const { method, amountCents, until } of toCome) {
    if (method === 'forgiven') continue;
    const label = method === 'unpaid' ? 'Vendas sem pagamento' : paymentMethodLabels[method];
    const known = reasons.get(method) ?? { key: method, label, until, amountCents: 0 };
    reasons.set(method, {
      ...known,
      until: until && known.until ? laterDay(until, known.until) : until,
      amountCents: known.amountCents + amountCents,
    });
  }
  return [...reasons.values()].sort((a, b) => b.amountCents - a.amountCents);
}

interface OnAccount {
  customerId: string;
  saleId: string;
  amountCents: number;
}

/** Never more than what the sales are worth after returns. */
function moneyToCome(db: Db, store: StoredStore, month: string): ToCome[] {
  const { id: companyId, timezone } = store;
  const happenedAt = momentsOf(monthRange(month), timezone);
  const sales = orders.find(db, { companyId, status: 'completed', happenedAt });
  const underWay = paymentsUnderWay(db, store);
  const onAccount: OnAccount[] = [];
  const toCome = sales.flatMap((sale): ToCome[] => {
    const take = takerOf(soldCentsOf(sale));
    const { id: saleId, customerId } = sale;
    const credit = paymentsInForce(sale).filter(({ method }) => method === 'store_credit');
    if (customerId && credit.length > 0) {
      const creditCents =
        sumOfPayments(credit) - sumOf(credit, ({ refundedCents = 0 }) => refundedCents);
      onAccount.push({ customerId, saleId, amountCents: take(creditCents) });
    }
    const unpaidCents = take(paymentStateOf(sale).dueCents);
    return [
      { method: 'unpaid' as const, amountCents: unpaidCents, until: null },
      ...(underWay.get(sale.id) ?? []).map((each) => ({
        ...each,
        amountCents: take(each.amountCents),
      })),
    ];
  });
  return [...toCome, ...toComeOnAccount(db, store, month, onAccount, underWay)].filter(
    ({ amountCents }) => amountCents > 0,
  );
}

/** What customers paid by card and the like, and reaches the shop after today. */
function paymentsUnderWay(db: Db, { id: companyId, timezone }: StoredStore) {
  const landsOn = { from: addDays(todayInZone(timezone), 1) };
  const found = receipts.groups(
    db,
    { companyId, kind: 'sale', landsOn },
    { by: ['orderId', 'method', 'landsOn'], sum: ['amountCents'] },
  );
  const byOrder = new Map<string | null, ToCome[]>();
  for (const { orderId, method, landsOn: until, amountCents } of found) {
    byOrder.set(orderId, [...(byOrder.get(orderId) ?? []), { method, until, amountCents }]);
  }
  return byOrder;
}

/**
 * What is to come of purchases on account. What a customer paid by card may not have reached the shop yet, nor the card
 * that had paid for goods which she brought back.
 */
function toComeOnAccount(
  db: Db,
  { timezone }: StoredStore,
  month: string,
  onAccount: readonly OnAccount[],
  underWay: ReadonlyMap<string | null, ToCome[]>,
): ToCome[] {
  const { before = '' } = momentsOf(monthRange(month), timezone);
  const today = todayInZone(timezone);
  const byCustomer = groupedBy(onAccount, ({ customerId }) => customerId);
  return [...byCustomer].flatMap(([customerId, taken]) => {
    const open = openDebts(db, customerId);
    const owedCents = sumOf(taken, ({ saleId, amountCents }) =>
      Math.min(amountCents, open.get(saleId) ?? 0),
    );
    const chargedCents = sumOfPayments(taken);
    const balanceCents = customers.get(db, customerId)?.balanceCents ?? 0;
    const moved = accountEntries
      .find(db, { customerId }, { order: 'createdAt' })
      .filter(isReversible);
    const debts = moved.filter(({ deltaCents }) => deltaCents < 0);
    const last = debts.findLastIndex(({ orderId }) =>
      taken.some((sale) => sale.saleId === orderId),
    );
    const laterCents = -sumOf(debts.slice(last + 1), ({ deltaCents }) => deltaCents);

    const credits = moved.filter((entry) => isForGoods(entry) && entry.createdAt < before);
    const usedCents = sumOf(credits, ({ deltaCents }) => deltaCents) - Math.max(balanceCents, 0);
    const take = takerOf(Math.min(usedCents, chargedCents - owedCents));
    const swapped = [...groupedBy(credits, ({ orderId }) => orderId)].flatMap(
      ([orderId, given]) => {
        const sale = orders.get(db, orderId);
        const money = underWay.get(orderId) ?? [];
        const isKept = sale && sale.status !== 'canceled';
        const spareCents = sumOfPayments(money) - (isKept ? soldCentsOf(sale) : 0);
        const takeSpare = takerOf(
          Math.min(
            spareCents,
            sumOf(given, ({ deltaCents }) => deltaCents),
          ),
        );
        return money.map((each) => ({ ...each, amountCents: take(takeSpare(each.amountCents)) }));
      },
    );
    // Her latest payments went to later debts, or are credit still.
    const elsewhereCents = Math.max(laterCents + balanceCents, 0);
    const settledCents = chargedCents - owedCents - sumOfPayments(swapped);
    return [
      { method: 'store_credit' as const, amountCents: owedCents, until: null },
      ...swapped,
      ...settledLater(db, today, moved, { elsewhereCents, settledCents }),
    ];
  });
}

const isForGoods = ({ type, orderId, deltaCents }: StoredAccountEntry) =>
  type === 'adjustment' && orderId !== null && deltaCents > 0;

/** Of what settled a customer's purchases: cards that pay the shop after today, and debts that were struck off. */
function settledLater(
  db: Db,
  today: DayKey,
  moved: readonly StoredAccountEntry[],
  { elsewhereCents, settledCents }: { elsewhereCents: number; settledCents: number },
): ToCome[] {
  const passOver = takerOf(elsewhereCents);
  const take = takerOf(settledCents);
  // What came back of goods on her account is no longer among the purchases.
  const isTakenBack = (entry: StoredAccountEntry) =>
    isForGoods(entry) &&
    orders.get(db, entry.orderId)?.payments.some(({ method }) => method === 'store_credit');
  const credits = moved.filter((entry) => entry.deltaCents > 0 && !isTakenBack(entry)).reverse();
  return credits.flatMap((entry): ToCome[] => {
    const amountCents = take(entry.deltaCents - passOver(entry.deltaCents));
    if (entry.type === 'payment') {
      const receipt = receipts.get(db, `fiado:${entry.id}`);
      const isUnderWay = receipt !== undefined && receipt.landsOn > today;
      return isUnderWay ? [{ method: receipt.method, amountCents, until: receipt.landsOn }] : [];
    }
    return isForGoods(entry) ? [] : [{ method: 'forgiven', amountCents, until: null }];
  });
}

/** Gives what is asked for, as long as there is any left. */
function takerOf(cents: number) {
  let left = Math.max(cents, 0);
  return (wantedCents: number) => {
    const taken = Math.min(left, Math.max(wantedCents, 0));
    left -= taken;
    return taken;
  };
}

function ordersInProgress(db: Db, { id: companyId, timezone }: StoredStore, month: string) {
  const [found] = orders.groups(
    db,
    {
      companyId,
      status: inProgress,
      isConditional: false,
      createdAt: momentsOf(monthRange(month), timezone),
    },
    { by: [], sum: ['totalCents'] },
  );
  return { count: found?.count ?? 0, totalCents: found?.totalCents ?? 0 };
}
