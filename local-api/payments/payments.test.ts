import {
  type Charge,
  type Customer,
  type DreReport,
  defaultTimeZone,
  formatOrderNumber,
  type NotificationList,
  type Order,
  type PagedList,
  signedCentsOf,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { auditLog } from '../audit/auditLog.ts';
import { demoPassword } from '../demo/demoShop.ts';
import { askToPay, awaitPix } from '../demo/onlinePayments.ts';
import { ownDeliveryQuote } from '../demo/orderQuote.ts';
import { entries } from '../finance/entries.ts';
import { takings } from '../finance/takings.ts';
import { orders } from '../orders/orders.ts';
import { expireUnpaid } from '../orders/status/expireUnpaid.ts';
import { Outbox } from '../server/outbox.ts';
import { stores } from '../stores/stores.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { charges } from './charges.ts';
import { followPending } from './followPending.ts';
import { gateways } from './gateways.ts';
import { provider } from './provider.ts';

const shop = testShop();
const later = () => new Date(Date.now() + 60_000).toISOString();

/** Creates an order of R$ 40,00 with a pending Pix charge. */
async function begin() {
  const call = await shop.signedIn();
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  const { id } = (await call<Order>('POST /orders', { items, complete: false })).body;
  const stored = orders.get(shop.api.db, id);
  if (!stored) throw new Error('The order is gone');
  const charge = awaitPix(shop.api.db, stored, { expiresAt: later(), paysAt: null });
  return {
    call,
    charge,
    order: async () => (await call<Order>(`GET /orders/${id}`)).body,
    refresh: async () => (await call<Charge>(`POST /payments/charges/${charge.id}/refresh`)).body,
  };
}

/** Changes an order so that store and customer still have to agree on its shipping fee. */
function leaveFreightOpen(orderId: string) {
  const { db } = shop.api;
  const store = stores.get(db, orders.get(db, orderId)?.companyId) ?? expect.fail();
  const quote = ownDeliveryQuote(store, { zipCode: null, zoneId: null, goodsCents: 40_00 });
  const shippingQuote = quote && { ...quote, toAgree: true };
  orders.change(db, orderId, { deliveryType: 'shipping', shippingQuote });
}

test('a payment on the site is booked once, and confirms the order', async () => {
  const { charge, order, refresh } = await begin();
  expect((await refresh()).status).toBe('pending');
  provider.pay(shop.api.db, charge.providerChargeId);
  expect((await refresh()).status).toBe('paid');
  await refresh();
  expect(await order()).toMatchObject({
    status: 'confirmed',
    paidCents: 40_00,
    paidOnline: true,
    payments: [{ method: 'pix', amountCents: 40_00 }],
    charges: [{ status: 'paid', canRefund: true }],
  });
});

test('a refund asks for the password and leaves the order as it is', async () => {
  const { call, charge, order, refresh } = await begin();
  provider.pay(shop.api.db, charge.providerChargeId);
  await refresh();
  const refund = () =>
    call<{ message?: string; error?: { code: string } }>(
      `POST /payments/charges/${charge.id}/refund`,
      { reason: 'Desistiu' },
    );
  expect((await refund()).body.error?.code).toBe('REAUTH_REQUIRED');
  await call('POST /auth/reauth', { password: demoPassword() });
  expect((await refund()).body.message).toContain('R$ 40,00');
  expect((await refund()).status).toBe(409);
  const { number } = await order();
  const log = auditLog
    .all(shop.api.db)
    .filter(({ action }) => action === 'payment.charge_refunded');
  expect(log).toMatchObject([
    { summary: expect.stringContaining(String(number)), metadata: { reason: 'Desistiu' } },
  ]);
  expect(await order()).toMatchObject({
    status: 'confirmed',
    paidCents: 0,
    paymentStatus: 'refunded',
  });
});

test('only an order that is still open ends with its deadline', async () => {
  const [waiting, confirmed] = [await begin(), await begin()];
  const { id } = await confirmed.order();
  await confirmed.call(`POST /orders/${id}/status`, { status: 'confirmed' });
  expireUnpaid(shop.api.db, new Outbox(), new Date(Date.now() + 120_000).toISOString());
  expect((await waiting.order()).status).toBe('canceled');
  expect((await confirmed.order()).status).toBe('confirmed');
});

test.each([
  { freight: 'R$ 25,00', deliveryFeeCents: 25_00 },
  { freight: 'nothing', deliveryFeeCents: 0 },
])(
  'the time to pay begins when the shop charges $freight for freight',
  async ({ deliveryFeeCents }) => {
    const { db } = shop.api;
    const { call, order } = await begin();
    const { id } = await order();
    leaveFreightOpen(id);
    orders.change(db, id, { paymentExpiresAt: daysAgo(1) });
    expireUnpaid(db, new Outbox());
    expect(await order()).toMatchObject({ status: 'open', paymentExpiresAt: null });

    await call(`PATCH /orders/${id}`, { deliveryFeeCents });
    const statusAfter = async (days: number) => {
      expireUnpaid(db, new Outbox(), daysAgo(-days));
      return (await order()).status;
    };
    expect(await statusAfter(0.9)).toBe('open');
    expect(await statusAfter(1.1)).toBe('canceled');
  },
);

test.each([
  { boleto: 'due two days ago', dueInDays: -2, status: 'confirmed' },
  { boleto: 'due nine days ago', dueInDays: -9, status: 'canceled' },
  { boleto: 'of the amount before the freight', dueInDays: 1, freight: 25_00, status: 'confirmed' },
])('of a boleto $boleto the bank tells today', async ({ dueInDays, freight, status }) => {
  const { db } = shop.api;
  const { call, order } = await begin();
  const { id } = await order();
  const expiresAt = daysAgo(-dueInDays);
  const paymentExpiresAt = daysAgo(10);
  const stored = orders.change(db, id, { payOnline: true, paymentExpiresAt });
  const boleto = askToPay(db, stored, { method: 'boleto', expiresAt });
  if (freight) await call(`PATCH /orders/${id}`, { deliveryFeeCents: freight });
  followPending(db, new Outbox());
  expireUnpaid(db, new Outbox(), daysAgo(freight ? -3 : 0));
  provider.pay(db, boleto.providerChargeId);
  followPending(db, new Outbox());
  const { alert } = (await order()).charges.at(-1) ?? expect.fail();
  expect([(await order()).status, alert === null]).toEqual([status, status === 'confirmed']);
});

test('a payment that comes too late is kept, and the shop is told to give it back', async () => {
  const { call, charge, order, refresh } = await begin();
  const { id } = await order();
  await call(`POST /orders/${id}/cancel`);
  expect((await order()).charges[0]?.status).toBe('canceled');
  provider.pay(shop.api.db, charge.providerChargeId);
  followPending(shop.api.db, new Outbox());
  expect(await refresh()).toMatchObject({
    status: 'paid',
    canRefund: true,
    alert: { message: expect.stringContaining('depois do cancelamento') },
  });
  expect((await order()).status).toBe('canceled');
});

test('a payment in the last second saves the order', async () => {
  const { charge, order } = await begin();
  provider.pay(shop.api.db, charge.providerChargeId);
  expireUnpaid(shop.api.db, new Outbox(), new Date(Date.now() + 120_000).toISOString());
  expect(await order()).toMatchObject({ status: 'confirmed', paidCents: 40_00 });
});

test('of two payments for one order, one goes back and the other stays in the books', async () => {
  const { call, charge, order, refresh } = await begin();
  const { db } = shop.api;
  const { id } = await order();
  const stored = orders.get(db, id);
  const second = stored && awaitPix(db, stored, { expiresAt: later(), paysAt: null });
  for (const { providerChargeId } of second ? [charge, second] : []) {
    provider.pay(db, providerChargeId);
  }
  await refresh();
  followPending(db, new Outbox());
  expect(await order()).toMatchObject({
    paidCents: 80_00,
    charges: [
      { status: 'paid', alert: null },
      { status: 'paid', alert: { message: expect.stringContaining('reembolse um') } },
    ],
  });

  await call('POST /auth/reauth', { password: demoPassword() });
  await call(`POST /payments/charges/${charge.id}/refund`);
  expect(await order()).toMatchObject({
    paidCents: 40_00,
    paymentStatus: 'paid',
    paidOnline: true,
    charges: [{ status: 'refunded' }, { status: 'paid', alert: null }],
  });
  const booked = takings.find(db, { orderId: id });
  expect(sumOf(booked, ({ amountCents }) => amountCents)).toBe(40_00);
});

test('two payments that arrive between two rounds are booked once each', async () => {
  const { charge, order } = await begin();
  const { db } = shop.api;
  const stored = orders.get(db, charge.orderId) ?? expect.fail();
  const second = awaitPix(db, stored, { expiresAt: later(), paysAt: null });
  for (const { providerChargeId } of [charge, second]) provider.pay(db, providerChargeId);
  followPending(db, new Outbox());
  const { payments, charges } = await order();
  expect(payments.map(({ amountCents }) => amountCents)).toEqual([40_00, 40_00]);
  expect(charges.filter(({ alert }) => alert?.message.includes('reembolse um'))).toHaveLength(1);
});

test('nobody is asked to refund two payments that have become credit', async () => {
  const { call, charge, order } = await begin();
  const { db } = shop.api;
  const stored = orders.get(db, charge.orderId) ?? expect.fail();
  const second = awaitPix(db, stored, { expiresAt: later(), paysAt: null });
  for (const { providerChargeId } of [charge, second]) provider.pay(db, providerChargeId);
  followPending(db, new Outbox());
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Rosa' })).body;
  await call(`PATCH /orders/${stored.id}`, { customerId });
  await call(`POST /orders/${stored.id}/cancel`, { refundPayments: false, keepAsCredit: true });
  expect((await call<Customer>(`GET /customers/${customerId}`)).body.balanceCents).toBe(80_00);
  expect((await order()).charges).toMatchObject([
    { status: 'paid', canRefund: false, alert: null },
    { status: 'paid', canRefund: false, alert: null },
  ]);
});

test.each([
  { method: 'boleto', paidAfterDays: 4, isNoticed: true },
  { method: 'boleto', paidAfterDays: 8, isNoticed: false },
  { method: 'pix', paidAfterDays: 2, isNoticed: false },
] as const)(
  'a $method paid $paidAfterDays days after it ended',
  async ({ method, paidAfterDays, isNoticed }) => {
    const { call, charge, order } = await begin();
    const { db } = shop.api;
    await call(`POST /orders/${charge.orderId}/cancel`);
    const [createdAt, canceledAt] = [daysAgo(paidAfterDays + 3), daysAgo(paidAfterDays)];
    charges.change(db, charge.id, { method, createdAt, canceledAt });
    provider.pay(db, charge.providerChargeId);
    followPending(db, new Outbox());
    const [told] = (await order()).charges;
    expect([told?.status, told?.alert?.message.includes('Reembolse o valor')]).toEqual(
      isNoticed ? ['paid', true] : ['canceled', undefined],
    );
  },
);

test('what the provider gives back leaves the books, and the shop hears of it', async () => {
  const { call, charge, order, refresh } = await begin();
  const { db } = shop.api;
  provider.pay(db, charge.providerChargeId);
  expect((await refresh()).status).toBe('paid');
  provider.takeBack(db, charge.providerChargeId);
  for (const _ of [1, 2]) followPending(db, new Outbox());

  expect(await order()).toMatchObject({
    status: 'confirmed',
    paidCents: 0,
    dueCents: 40_00,
    paymentStatus: 'refunded',
    charges: [
      { status: 'refunded', alert: { message: expect.stringContaining('devolveu R$ 40,00') } },
    ],
  });
  const booked = takings.find(db, { orderId: charge.orderId });
  expect(booked.map(({ amountCents }) => amountCents)).toEqual([40_00, -40_00]);
  const inbox = (await call<NotificationList>('GET /notifications')).body.items;
  const link = `/pedidos/${charge.orderId}`;
  expect(inbox.filter((news) => news.link === link)).toHaveLength(1);

  // A new payment at the counter settles the order, so the warning disappears.
  const payments = [{ method: 'cash', amountCents: 40_00 }];
  await call(`POST /orders/${charge.orderId}/payments`, { payments });
  expect(await order()).toMatchObject({ dueCents: 0, charges: [{ alert: null }] });
});

test.each(['completed', 'canceled'])(
  'the shop is told of a customer who had cash for her goods before her bank gave her all of it, and the sale is %s',
  async (status) => {
    const { call, charge, order, refresh } = await begin();
    provider.pay(shop.api.db, charge.providerChargeId);
    await refresh();
    const { id, items } = await order();
    await call(`POST /orders/${id}/status`, { status: 'completed' });
    const back = { items: [{ orderItemId: items[0]?.id, quantity: 1 }], refund: 'cash' };
    await call(`POST /orders/${id}/returns`, back);
    if (status === 'canceled') await call(`POST /orders/${id}/cancel`);
    provider.takeBack(shop.api.db, charge.providerChargeId);
    followPending(shop.api.db, new Outbox());
    expect(await order()).toMatchObject({
      status,
      dueCents: 40_00,
      charges: [{ alert: { message: expect.stringContaining('já tinha devolvido R$ 40,00') } }],
    });
  },
);

test('money that went back at the counter does not go back twice', async () => {
  const { call, charge, order, refresh } = await begin();
  provider.pay(shop.api.db, charge.providerChargeId);
  await refresh();
  const { id } = await order();
  await call('POST /auth/reauth', { password: demoPassword() });
  await call(`POST /orders/${id}/cancel`, { refundPayments: true });
  // The store hasn't returned the online payment yet.
  expect(await order()).toMatchObject({
    paymentStatus: 'paid',
    charges: [{ canRefund: true, alert: { message: expect.any(String) } }],
  });
  expect((await call(`POST /payments/charges/${charge.id}/refund`)).status).toBe(200);
  expect((await order()).paymentStatus).toBe('refunded');
  const booked = takings.find(shop.api.db, { orderId: id });
  expect(sumOf(booked, ({ amountCents }) => amountCents)).toBe(0);
});

test('what the site took for a canceled order is earned as long as the shop chose to keep it', async () => {
  const today = todayInZone(defaultTimeZone);
  const { call, charge, order, refresh } = await begin();
  const profitCents = async () =>
    (await call<DreReport>(`GET /finance/dre?from=${today}&to=${today}`)).body.totals
      .netProfitCents;
  const before = await profitCents();
  provider.pay(shop.api.db, charge.providerChargeId);
  await refresh();
  await call('POST /auth/reauth', { password: demoPassword() });
  await call(`POST /orders/${(await order()).id}/cancel`, { refundPayments: false });
  // The payment of R$ 40,00 minus its fee.
  expect(await profitCents()).toBe(before + 39_60);
  await call(`POST /payments/charges/${charge.id}/refund`);
  expect(await profitCents()).toBe(before);

  // This payment must still be returned, so it is no profit, and its fee of R$ 0,40 is a loss.
  const waiting = await begin();
  provider.pay(shop.api.db, waiting.charge.providerChargeId);
  await waiting.refresh();
  await call(`POST /orders/${(await waiting.order()).id}/cancel`, { refundPayments: true });
  expect(await profitCents()).toBe(before - 40);
});

test('a refund gives back what the counter has not, whichever comes first', async () => {
  const { db } = shop.api;
  const sold = async () => {
    const begun = await begin();
    provider.pay(db, begun.charge.providerChargeId);
    await begun.refresh();
    const { id } = await begun.order();
    await begun.call('POST /auth/reauth', { password: demoPassword() });
    await begun.call(`POST /orders/${id}/status`, { status: 'completed' });
    const [item] = (await begun.order()).items;
    const items = [{ orderItemId: item?.id, quantity: 0.25 }];
    expect((await begun.call(`POST /orders/${id}/returns`, { items, refund: 'cash' })).status).toBe(
      200,
    );
    const refund = () =>
      begun.call<{ message: string }>(`POST /payments/charges/${begun.charge.id}/refund`);
    return { ...begun, id, refund };
  };
  const bookedOf = (orderId: string) => [
    sumOf(takings.find(db, { orderId }), ({ amountCents }) => amountCents),
    sumOf(entries.find(db, { orderId }), signedCentsOf),
  ];

  const canceled = await sold();
  await canceled.call(`POST /orders/${canceled.id}/cancel`, { refundPayments: true });
  expect((await canceled.order()).charges).toMatchObject([
    {
      canRefund: true,
      refundableCents: 30_00,
      alert: { message: expect.stringContaining('30,00') },
    },
  ]);
  expect((await canceled.refund()).body.message).toContain('R$ 30,00');

  const kept = await sold();
  const paidCents = async () => {
    const { body } = await kept.call<{ totals: { paidCents: number } }>('GET /payments/charges');
    return body.totals.paidCents;
  };
  const before = await paidCents();
  expect((await kept.refund()).body.message).toContain('R$ 30,00');
  expect((await kept.order()).charges).toMatchObject([
    { status: 'refunded', refundedCents: 30_00 },
  ]);
  expect(await paidCents()).toBe(before - 30_00);

  // Returning the other pieces too brings no further refund, because all money has already been returned.
  const [item] = (await kept.order()).items;
  const rest = { items: [{ orderItemId: item?.id, quantity: 0.75 }], refund: 'cash' };
  const emptied = (await kept.call<Order>(`POST /orders/${kept.id}/returns`, rest)).body;
  expect(emptied).toMatchObject({ refundedCents: 0, dueCents: 0 });

  // R$ 40,00 were paid by Pix. R$ 30,00 of them were refunded by Pix, and R$ 10,00 in cash.
  for (const { id } of [canceled, kept]) expect(bookedOf(id)).toEqual([10_00, -10_00]);

  // A customer who pays again at the counter after the refund pays only for the pieces that she keeps.
  const paidAnew = await sold();
  await paidAnew.refund();
  expect(await paidAnew.order()).toMatchObject({ dueCents: 30_00 });
  const payments = [{ method: 'cash', amountCents: 30_00 }];
  await paidAnew.call(`POST /orders/${paidAnew.id}/payments`, { payments });
  expect(await paidAnew.order()).toMatchObject({ dueCents: 0, paymentStatus: 'paid' });
  expect(bookedOf(paidAnew.id)).toEqual([40_00, -10_00]);
});

test('a customer whose charge was refunded less her credit keeps the credit when the sale is canceled', async () => {
  const { call, charge, order, refresh } = await begin();
  provider.pay(shop.api.db, charge.providerChargeId);
  await refresh();
  const { id, items } = await order();
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Rita Paz' })).body;
  await call(`PATCH /orders/${id}`, { customerId });
  await call(`POST /orders/${id}/status`, { status: 'completed' });
  const piece = { orderItemId: items[0]?.id, quantity: 0.25 };
  await call(`POST /orders/${id}/returns`, { items: [piece], refund: 'credit' });
  await call('POST /auth/reauth', { password: demoPassword() });
  await call(`POST /payments/charges/${charge.id}/refund`);
  expect(await order()).toMatchObject({
    charges: [{ refundedCents: 30_00 }],
    reversal: { accountCents: 0 },
  });
  await call(`POST /orders/${id}/cancel`);
  expect((await call<Customer>(`GET /customers/${customerId}`)).body.balanceCents).toBe(10_00);
});

test('a freight that is agreed on later ends the charge of the old amount', async () => {
  const { db } = shop.api;
  const [waiting, faster] = [await begin(), await begin()];
  provider.pay(db, faster.charge.providerChargeId);
  for (const { call, charge } of [waiting, faster]) {
    leaveFreightOpen(charge.orderId);
    expect(
      (await call(`PATCH /orders/${charge.orderId}`, { deliveryFeeCents: 25_00 })).status,
    ).toBe(200);
  }
  expect(await waiting.order()).toMatchObject({
    totalCents: 65_00,
    dueCents: 65_00,
    pendingCharge: null,
    shippingQuote: { toAgree: false, chargedCents: 25_00 },
    charges: [{ status: 'canceled', failureReason: 'O valor do pedido mudou.' }],
  });
  // The order doesn't expire yet, so that the customer has time to learn the new total.
  expireUnpaid(db, new Outbox(), new Date(Date.now() + 3_600_000).toISOString());
  expect((await waiting.order()).status).toBe('open');
  // A customer who had paid before the change owes only the shipping fee.
  expect(await faster.order()).toMatchObject({ paidCents: 40_00, dueCents: 25_00 });
});

test('nobody can pay more for an order than is due', async () => {
  const { db } = shop.api;
  const partly = await begin();
  const part = { payments: [{ method: 'cash', amountCents: 15_00 }] };
  await partly.call(`POST /orders/${partly.charge.orderId}/payments`, part);
  expect(provider.ask(db, partly.charge.providerChargeId).status).toBe('canceled');
  expect(await partly.order()).toMatchObject({ dueCents: 25_00, pendingCharge: null });

  const [online, counter] = [await begin(), await begin()];
  const stored = orders.get(db, (await online.order()).id) ?? expect.fail();
  const second = awaitPix(db, stored, { expiresAt: later(), paysAt: null });
  provider.pay(db, second.providerChargeId);
  followPending(db, new Outbox());
  const { id } = await counter.order();
  const payments = [{ method: 'pix', amountCents: 40_00 }];
  expect((await counter.call(`POST /orders/${id}/payments`, { payments })).status).toBe(200);
  for (const { charge, order } of [online, counter]) {
    expect(provider.ask(db, charge.providerChargeId).status).toBe('canceled');
    expect(await order()).toMatchObject({ paidCents: 40_00, pendingCharge: null });
  }

  const returned = await begin();
  const sale = await returned.order();
  await returned.call(`POST /orders/${sale.id}/status`, { status: 'completed' });
  const items = [{ orderItemId: sale.items[0]?.id, quantity: 1 }];
  await returned.call(`POST /orders/${sale.id}/returns`, { items, refund: 'cash' });
  expect(await returned.order()).toMatchObject({ dueCents: 0, pendingCharge: null });
});

test('no money goes back through a provider where the shop has no account', async () => {
  const { call, charge, order, refresh } = await begin();
  const { db } = shop.api;
  provider.pay(db, charge.providerChargeId);
  await refresh();
  await call('POST /auth/reauth', { password: demoPassword() });
  const refund = () => call(`POST /payments/charges/${charge.id}/refund`);

  const { companyId } = charge;
  const account = gateways.first(db, { companyId, provider: 'mercadopago' }) ?? expect.fail();
  gateways.remove(db, account.id);
  gateways.put(db, { ...account, id: 'other', provider: 'asaas' });
  expect((await refund()).body.error.message).toBe(
    'Conecte de novo a conta do Mercado Pago para reembolsar.',
  );
  expect(provider.ask(db, charge.providerChargeId).status).toBe('paid');
  expect(await order()).toMatchObject({
    paidCents: 40_00,
    charges: [{ status: 'paid', canRefund: false }],
  });

  // The store connects a real account in place of the simulator.
  gateways.put(db, { ...account, simulated: false });
  expect((await order()).charges).toMatchObject([{ canRefund: true }]);
  expect((await refund()).status).toBe(200);
  gateways.remove(db, 'other');
});

test('a charge is found by the number of its order, however that is typed', async () => {
  const { call, charge, order } = await begin();
  const { number } = await order();
  const shown = formatOrderNumber(number);
  for (const typed of [shown, shown.slice(1), `#${number}`, `${number}`]) {
    const q = encodeURIComponent(typed);
    const { items, totals } = (
      await call<PagedList<Charge> & { totals: { count: number } }>(`GET /payments/charges?q=${q}`)
    ).body;
    expect([typed, items.map(({ id }) => id), totals.count]).toEqual([typed, [charge.id], 1]);
  }
  const nobody = await call<PagedList<Charge>>('GET /payments/charges?q=%239999');
  expect(nobody.body.items).toEqual([]);

  // The search also finds a customer who was added to the order later.
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Zuleica' })).body;
  await call(`PATCH /orders/${charge.orderId}`, { customerId });
  const hers = await call<PagedList<Charge>>('GET /payments/charges?q=zuleica');
  expect(hers.body.items).toMatchObject([{ id: charge.id, customerName: 'Zuleica' }]);
});
