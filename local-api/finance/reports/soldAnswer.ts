import {
  addDays,
  type DayKey,
  groupedBy,
  monthRange,
  type PaymentMethodType,
  paymentMethodLabels,
  type SoldAnswer,
  todayInZone,
} from '@torvi/contracts';
import { debtHistoryOf } from '../../customers/debts.ts';
import type { Db } from '../../database/database.ts';
import { inProgress } from '../../orders/orderFacts.ts';
import { orders } from '../../orders/orders.ts';
import { isOnAccount, paymentStateOf, sumOfPayments } from '../../orders/payments/paymentState.ts';
import { soldCentsOf } from '../../orders/returns/soldPieces.ts';
import { momentsOf } from '../../server/lists.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { moneyAllocator } from '../moneyAllocator.ts';
import { takings } from '../takings.ts';
import type { SalesFigures } from './salesFigures.ts';

interface ToCome {
  orderId: string | null;
  /**
   * Payment method of the expected money. `unpaid`: the sale has no payment. `forgiven`: the store has reduced the
   * customer's debt, so this money never comes.
   */
  method: PaymentMethodType | 'unpaid' | 'forgiven';
  amountCents: number;
  until: DayKey | null;
}

/** Returns how much was sold in a month, and how much of that money is still to come. */
export function soldAnswer(
  db: Db,
  store: StoredStore,
  month: string,
  { revenueCents, ordersCount, avgTicketCents, returnedCents }: SalesFigures,
): SoldAnswer & { unpaid: { count: number; amountCents: number } } {
  const missing = moneyToCome(db, store, month);
  const toCome = missing.filter(({ method }) => method !== 'forgiven');
  const unpaid = toCome.filter(({ method }) => method === 'unpaid');
  const [missingCents, toReceiveCents] = [sumOfPayments(missing), sumOfPayments(toCome)];
  return {
    title: 'Quanto a loja vendeu?',
    explanation: 'Conta a venda no dia em que foi concluída, paga ou não.',
    salesCents: revenueCents,
    ordersCount,
    avgTicketCents,
    receivedCents: revenueCents - missingCents,
    toReceiveCents,
    forgivenCents: missingCents - toReceiveCents,
    reasons: reasonsOf(toCome),
    returnsCents: returnedCents,
    inProgress: ordersInProgress(db, store, month),
    unpaid: { count: unpaid.length, amountCents: sumOfPayments(unpaid) },
  };
}

const reasonLabels = {
  ...paymentMethodLabels,
  unpaid: 'Vendas sem pagamento',
  forgiven: 'Abatidos do fiado',
};

function reasonsOf(toCome: readonly ToCome[]): SoldAnswer['reasons'] {
  return [...groupedBy(toCome, ({ method }) => method)]
    .map(([method, parts]) => ({
      key: method,
      label: reasonLabels[method],
      until:
        parts
          .flatMap(({ until }) => until ?? [])
          .sort()
          .at(-1) ?? null,
      amountCents: sumOfPayments(parts),
    }))
    .sort((a, b) => b.amountCents - a.amountCents);
}

/**
 * Returns the money that is still expected for the sales of a month. For each sale, this is at most its total without
 * returned pieces.
 */
function moneyToCome(db: Db, store: StoredStore, month: string): ToCome[] {
  const { id: companyId, timezone } = store;
  const happenedAt = momentsOf(monthRange(month), timezone);
  const sales = orders.find(db, { companyId, status: 'completed', happenedAt });
  const today = todayInZone(timezone);
  const cards = cardsUnderWay(db, companyId, today);
  const debtors = new Set(sales.filter(isOnAccount).map(({ customerId }) => customerId));
  const onAccount = groupedBy(
    [...debtors].flatMap((id) => (id ? toComeOnAccount(db, id, today, cards) : [])),
    ({ orderId }) => orderId,
  );
  return sales.flatMap((sale) => {
    const { id: orderId } = sale;
    const amountCents = paymentStateOf(sale).dueCents;
    return moneyAllocator<ToCome>([
      ...(onAccount.get(orderId) ?? []),
      { orderId, method: 'unpaid', amountCents, until: null },
      ...(cards.get(orderId) ?? []),
    ])(soldCentsOf(sale));
  });
}

type Cards = ReadonlyMap<string | null | undefined, ToCome[]>;

/**
 * Returns payments for sales that reach the store's accounts after today, such as card payments. The key is the order
 * id.
 */
function cardsUnderWay(db: Db, companyId: string, today: DayKey): Cards {
  const landsOn = { from: addDays(today, 1) };
  const found = takings.groups(
    db,
    { companyId, kind: 'sale', landsOn },
    { by: ['orderId', 'method', 'landsOn'], sum: ['amountCents'] },
  );
  const toCome = found.map(({ landsOn: until, ...card }) => ({ ...card, until }));
  return groupedBy(toCome, ({ orderId }) => orderId);
}

/**
 * Returns the money for a customer's purchases on account that hasn't arrived: unpaid debts, payments that are still on
 * their way, and debts that the store has forgiven.
 */
function toComeOnAccount(db: Db, customerId: string, today: DayKey, cards: Cards): ToCome[] {
  const debts = debtHistoryOf(db, customerId);
  const goods = new Set(debts.map(({ paidBy }) => paidBy?.orderId));
  const spare = new Map([...goods].map((id) => [id, spareCards(db, id, cards)]));
  return debts.flatMap(({ orderId, amountCents, paidBy }): ToCome[] => {
    const part = { orderId, amountCents, until: null };
    if (!paidBy) return [{ ...part, method: 'store_credit' }];
    if (paidBy.type === 'payment') {
      const taking = takings.get(db, `fiado:${paidBy.id}`);
      if (!taking || taking.landsOn <= today) return [];
      return [{ ...part, method: taking.method, until: taking.landsOn }];
    }
    if (!paidBy.orderId) return [{ ...part, method: 'forgiven' }];
    const paid = spare.get(paidBy.orderId)?.(amountCents) ?? [];
    return paid.map((card) => ({ ...card, orderId }));
  });
}

/**
 * Returns a function that takes money from the card payments of a returned or canceled order. Example: a customer
 * returns a dress that she paid by card, gets credit for it, and buys a bag with this credit. The card payment for the
 * dress, which is still to arrive, then counts as the money for the bag.
 */
function spareCards(db: Db, orderId: string | null | undefined, cards: Cards) {
  const take = moneyAllocator(cards.get(orderId) ?? []);
  const sale = orders.get(db, orderId);
  if (sale && sale.status !== 'canceled') take(soldCentsOf(sale));
  return take;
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
