/*
 * Serves the store's online charges: a searchable list with totals, a single charge, a refresh and
 * a refund. Requests for one charge go through `openCharge`, which also names the order for the
 * audit log; refresh and refund then synchronise the charge before using it. The list builds its
 * conditions once and uses them for both the page and the totals. A refund passes its checks
 * first, then goes to the provider, and is booked in the store's records last.
 */
import {
  chargeListQuerySchema,
  chargeStatuses,
  formatMoney,
  type OutputOf,
  refundSchema,
  sumOf,
} from '@torvi/contracts';
import { demandReauthentication } from '../accounts/endpoints.ts';
import type { ConditionOf } from '../database/collection.ts';
import { numberOf } from '../orders/listOrders.ts';
import { orders } from '../orders/orders.ts';
import { paymentStateOf } from '../orders/payments/paymentState.ts';
import type { Access, Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { momentsOf } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { spanOf } from '../server/spanOf.ts';
import { currentStore } from '../stores/currentStore.ts';
import { bookChargeRefund } from './bookChargeRefund.ts';
import {
  chargeRecord,
  charges,
  hasAccountFor,
  orderOfCharge,
  type StoredCharge,
} from './charges.ts';
import { provider } from './provider.ts';
import { refundableCents } from './refundableCents.ts';
import { syncCharge } from './syncCharge.ts';

/**
 * Either permission is enough to see and refresh charges, while the refund below demands
 * `payments.manage`.
 */
const access: Access = { anyOf: ['payments.manage', 'orders.manage'] };

export const paymentEndpoints = [
  endpoint('GET /payments/charges', { access, query: chargeListQuerySchema }, (call) => {
    const record = (charge: StoredCharge) =>
      chargeRecord(call.db, charge, orderOfCharge(call.db, charge));
    const { q: typed = '' } = call.query;
    const asked = chargeListConditions(call);
    const exact = { anyOf: searchConditions(call, typed) };
    const search = { typed, exact, among: [asked] };
    return charges.search(call.db, search, (found) => {
      // Page and totals share these conditions, so the totals cover the whole result and not just
      // the page on screen.
      const where = [asked, found];
      return {
        ...charges.page(call.db, where, { ...call.query, order: '-createdAt' }, record),
        totals: totalsOf(call, where),
      };
    });
  }),

  endpoint('GET /payments/charges/:id', { access }, (call) => shown(call, openCharge(call))),

  endpoint('POST /payments/charges/:id/refresh', { access }, (call) =>
    shown(call, syncCharge(call, openCharge(call))),
  ),

  endpoint(
    'POST /payments/charges/:id/refund',
    { access: 'payments.manage', body: refundSchema },
    (call) => {
      // The checks below must judge the charge as it is after synchronising, since its stored
      // status may have been overtaken.
      const charge = syncCharge(call, openCharge(call));
      if (charge.status !== 'paid') {
        throw refuse.conflict('Só uma cobrança paga pode ser reembolsada.');
      }
      if (!hasAccountFor(call.db, charge)) {
        throw refuse.unprocessable(
          `Conecte de novo a conta do ${charge.providerLabel} para reembolsar.`,
        );
      }
      // The order is read after the synchronising, which may have changed its payments. The amount
      // can be less than the charge, as when part was already given back at the counter.
      const amountCents = refundableCents(charge, orderOfCharge(call.db, charge));
      if (amountCents === 0) {
        throw refuse.unprocessable('Tudo já foi devolvido na loja.');
      }
      // Stands before the first step that moves money: if it throws, nothing has been sent or
      // booked.
      demandReauthentication(call);
      // The provider comes before the booking, so if this call throws, the charge isn't recorded
      // as refunded.
      provider.refund(call.db, charge.providerChargeId, amountCents);
      bookChargeRefund(call, charge, { amountCents, reason: call.body.reason });
      call.auditFacts = { amountCents };
      return { message: `Reembolso de ${formatMoney(amountCents)} enviado.` };
    },
  ),
];

/**
 * Call this before anything changes the charge or its order, because `before` keeps the order as
 * it is read here.
 */
function openCharge(call: Call): StoredCharge {
  const charge = call.find(charges, call.params['id']);
  if (!charge) throw refuse.notFound('Cobrança não encontrada.');
  // The audit log names the order instead of the charge, because users know its number.
  call.subject = { records: orders, before: orderOfCharge(call.db, charge) };
  return charge;
}

/**
 * Reads the order again, so that after a refresh the answer shows its present payment status.
 */
function shown(call: Call, charge: StoredCharge) {
  const order = orderOfCharge(call.db, charge);
  const { number, customerName, status } = order;
  const { paymentStatus } = paymentStateOf(order);
  return {
    ...chargeRecord(call.db, charge, order),
    order: { number, customerName, status, paymentStatus },
  };
}

type Query = OutputOf<typeof chargeListQuerySchema>;

/**
 * The store's id is part of the conditions even when an order is given, so another store's
 * `orderId` finds nothing.
 */
function chargeListConditions(call: Call<unknown, Query>) {
  const { orderId, status, method, provider: providerName } = call.query;
  const store = currentStore(call);
  // The charges of a single order are listed whatever their age.
  const createdAt = orderId ? undefined : momentsOf(spanOf(store, call.query), store.timezone);
  return {
    companyId: store.id,
    orderId,
    status,
    method,
    provider: providerName,
    createdAt,
  };
}

/**
 * Returns the search conditions, of which a charge must meet one: the text is the number of its order, or all words of
 * the text are in the order's number and customer name.
 */
function searchConditions({ db, storeId: companyId }: Call, typedText: string) {
  const hasTypedWords = { words: { has: typedText } };
  // The number is looked up within this store only. If no order has it, the words alone decide.
  const orderWithNumber = orders.first(db, { companyId, number: numberOf(typedText) });
  return orderWithNumber ? [hasTypedWords, { orderId: orderWithNumber.id }] : [hasTypedWords];
}

/**
 * Sums what the store keeps, not what was charged. Take a paid charge of 5000 with a fee of 250,
 * and one of 10000 with a fee of 500, of which 7000 was refunded: the second keeps 3000 and a fee
 * of 150, so `paidCents` is 8000, `feeCents` 400 and `netCents` 7600.
 */
function totalsOf(call: Call, where: readonly ConditionOf<typeof charges>[]) {
  const sum = ['keptCents', 'keptFeeCents'] as const;
  const groups = charges.groups(call.db, where, { by: ['status'], sum });
  // A status without charges has no group, hence the fallbacks to 0 below.
  const of = (status: StoredCharge['status']) => groups.find((group) => group.status === status);
  const sumOfThose = (name: (typeof sum)[number], ...statuses: StoredCharge['status'][]) =>
    sumOf(statuses, (status) => of(status)?.[name] ?? 0);
  const paidCents = sumOfThose('keptCents', 'paid', 'refunded');
  const feeCents = sumOfThose('keptFeeCents', 'paid', 'refunded');
  return {
    count: sumOf(groups, (group) => group.count),
    byStatus: Object.fromEntries(
      chargeStatuses.map((status) => [status, { count: of(status)?.count ?? 0 }]),
    ),
    paidCents,
    pendingCents: of('pending')?.keptCents ?? 0,
    feeCents,
    netCents: paidCents - feeCents,
  };
}
