import {
  type CashSession,
  type Customer,
  formatOrderNumber,
  type Order,
  type PagedList,
  type Product,
} from '@torvi/contracts';
import { beforeAll, expect, test } from 'vitest';
import { type Device, testShop } from '../../testing/testShop.ts';

const shop = testShop();
let counter: Device;
let cap: Product;

/** Switches to a store without sales, and adds a product that is sold for R$ 50,00. */
beforeAll(async () => {
  counter = await shop.signedIn();
  const { companies } = (await counter<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await counter('POST /auth/switch-company', { companyId: companies[1]?.id });
  cap = (await counter<Product>('POST /products', { name: 'Boné', priceCents: 5000 })).body;
});

const saleOf = (payment: object, more: object = {}) => ({
  items: [
    { productId: cap.id, name: cap.name, quantity: 1, listPriceCents: 5000, unitPriceCents: 5000 },
  ],
  payments: [{ amountCents: 5000, ...payment }],
  ...more,
});
const sell = (payment: object, more?: object) =>
  counter<Order>('POST /orders', saleOf(payment, more));
const giveBack = ({ id, items }: Order) =>
  counter<Order>(`POST /orders/${id}/returns`, {
    items: [{ orderItemId: items[0]?.id, quantity: 1 }],
    refund: 'cash',
  });
const current = async () => (await counter<CashSession | null>('GET /finance/cash/current')).body;
const post = (what: string, body: object) =>
  counter<CashSession>(`POST /finance/cash/${what}`, body);

test('the expected cash is what lies in the drawer', async () => {
  const old = (await sell({ method: 'cash' })).body;
  expect(await current()).toBeNull();
  expect((await post('movements', { type: 'deposit', amountCents: 100 })).status).toBe(409);

  await post('open', { openingAmountCents: 10_000 });
  expect((await post('open', { openingAmountCents: 10_000 })).status).toBe(409);
  const kept = (await sell({ method: 'cash', receivedCents: 10_000 })).body;
  const returned = (await sell({ method: 'cash' })).body;
  const canceled = (await sell({ method: 'cash' })).body;
  await sell({ method: 'pix' });
  await giveBack(returned);
  const reason = { reason: 'Desistiu', restock: true, refundPayments: true };
  await counter(`POST /orders/${canceled.id}/cancel`, reason);
  // The sale was made before this session, but its refund is paid from this session's cash.
  await giveBack(old);
  await post('movements', { type: 'withdrawal', amountCents: 2000, reason: 'Banco' });

  // 100 (opening) + 50 (kept) + 50 (returned) − 50 (its refund) − 50 (refund of the earlier sale) − 20 (withdrawal)
  const refundOf = ({ number }: Order) => ({
    type: 'withdrawal',
    amountCents: 5000,
    reason: `Devolução da venda ${formatOrderNumber(number)}`,
  });
  expect(await current()).toMatchObject({
    totals: {
      cashSalesCents: 10_000,
      byMethod: [{ method: 'cash', amountCents: 10_000 }, { method: 'pix' }],
      withdrawalsCents: 12_000,
      expectedCashCents: 8000,
      changeGivenCents: 5000,
    },
    movements: [
      refundOf(returned),
      refundOf(old),
      { type: 'withdrawal', amountCents: 2000, reason: 'Banco' },
    ],
  });
  // Canceling a sale after a return doesn't give the money back twice.
  await giveBack(kept);
  await counter(`POST /orders/${kept.id}/cancel`, reason);
  expect(await current()).toMatchObject({
    totals: { cashSalesCents: 5000, expectedCashCents: 3000 },
    movements: [refundOf(returned), refundOf(old), { reason: 'Banco' }],
  });

  const { body } = await post('close', { countedCashCents: 2500, notes: 'Faltou troco' });
  expect(body).toMatchObject({ status: 'closed', differenceCents: -500 });
  expect((await post('close', { countedCashCents: 2500 })).status).toBe(409);
});

test('a canceled sale gives back in its own way what did not go back before', async () => {
  const sold = await Promise.all(
    ['cash', 'pix'].map(async (method) => {
      const [item] = saleOf({}).items;
      const payments = [{ method, methodId: method, amountCents: 10_000 }];
      const order = (await sell({}, { items: [{ ...item, quantity: 2 }], payments })).body;
      await giveBack(order);
      return order;
    }),
  );
  await post('open', { openingAmountCents: 10_000 });
  for (const { id } of sold) await counter(`POST /orders/${id}/cancel`, { reason: 'Desistiu' });
  expect(await current()).toMatchObject({
    expectedCashCents: 5000,
    movements: [{ type: 'withdrawal', amountCents: 5000 }],
  });

  // The customer has received the refund, so it can't be marked as unpaid.
  const { refundEntryId } = (await giveBack((await sell({ method: 'pix' })).body)).body;
  const refund = `/finance/entries/${refundEntryId}`;
  expect((await counter(`POST ${refund}/unpay`)).status).toBe(422);
  expect((await counter(`PATCH ${refund}`, { paid: false })).status).toBe(422);
  expect((await counter(`PATCH ${refund}`, { notes: 'Manchada' })).status).toBe(200);
  // If the refund was made by Pix, the cash never left the drawer.
  expect((await current())?.expectedCashCents).toBe(0);
  await counter(`PATCH ${refund}`, { paymentMethod: 'pix' });
  expect((await current())?.expectedCashCents).toBe(5000);
  await post('close', { countedCashCents: 5000 });
});

test('a closed drawer tells of the sales of its time, also when they are canceled later', async () => {
  await post('open', { openingAmountCents: 0 });
  const { id: customerId } = (
    await counter<Customer>('POST /customers', { name: 'Ana', allowCredit: true })
  ).body;
  const credit = { type: 'adjustment', direction: 'credit', amountCents: 2000 };
  await counter(`POST /customers/${customerId}/account`, credit);
  const sold = [
    await sell({ method: 'pix' }),
    await sell({ method: 'store_credit' }, { customerId }),
  ];
  const { body: closed } = await post('close', { countedCashCents: 0 });
  expect(closed.totals).toMatchObject({
    salesCount: 2,
    byMethod: [
      { method: 'pix', amountCents: 5000 },
      { label: 'Fiado', isByCredit: false, amountCents: 3000 },
      { label: 'Crédito na loja', isByCredit: true, amountCents: 2000 },
    ],
  });
  for (const { body } of sold) await counter(`POST /orders/${body.id}/cancel`, { reason: 'Erro' });
  const later = await counter<CashSession>(`GET /finance/cash/sessions/${closed.id}`);
  expect(later.body).toEqual(closed);
});

test('a drawer tells how much of its sales belongs to orders that are still in progress', async () => {
  await post('open', { openingAmountCents: 0 });
  await sell({ method: 'cash' });
  const { id } = (await sell({ method: 'pix' }, { complete: false })).body;
  const inProgressCents = async () => (await current())?.totals.inProgressCents;
  expect(await inProgressCents()).toBe(5000);
  await counter(`POST /orders/${id}/status`, { status: 'completed' });
  expect(await inProgressCents()).toBe(0);
  await post('close', { countedCashCents: 5000 });
});

test('a closed drawer keeps the result of its count when a refund is corrected', async () => {
  await post('open', { openingAmountCents: 10_000 });
  const { refundEntryId } = (await giveBack((await sell({ method: 'cash' })).body)).body;
  const { id } = (await post('close', { countedCashCents: 10_000 })).body;
  const resultAfter = async (paymentMethod: string) => {
    await counter(`PATCH /finance/entries/${refundEntryId}`, { paymentMethod });
    const { body } = await counter<CashSession>(`GET /finance/cash/sessions/${id}`);
    return [body.differenceCents, body.differenceAtClosingCents];
  };
  expect(await resultAfter('pix')).toEqual([-5000, 0]);
  expect(await resultAfter('cash')).toEqual([0, undefined]);
});

test('a drawer tells which cash moved since the last count, unless it was counted again', async () => {
  await post('open', { openingAmountCents: 0 });
  const sold = [await sell({ method: 'cash' }), await sell({ method: 'cash' })];
  const moved = async () => {
    const { items } = (
      await counter<PagedList<CashSession>>('GET /finance/cash/sessions?status=closed')
    ).body;
    return items[0]?.cashAfterClosingCents;
  };
  const close = () => post('close', { countedCashCents: 10_000 });
  await close();
  expect(await moved()).toBe(0);
  const canceled = { reason: 'Desistiu', refundPayments: true };
  await counter(`POST /orders/${sold[0]?.body.id}/cancel`, canceled);
  expect(await moved()).toBe(-5000);

  const opened = await post('open', { openingAmountCents: 10_000 });
  expect(opened.body.cashBeforeOpeningCents).toBe(-5000);
  // Cash that moves while the next drawer is open belongs to that drawer.
  await counter(`POST /orders/${sold[1]?.body.id}/cancel`, canceled);
  expect(await current()).toMatchObject({ cashBeforeOpeningCents: -5000, expectedCashCents: 5000 });
  await close();

  await sell({ method: 'cash' });
  expect(await moved()).toBe(5000);
  const counted = await post('open', { openingAmountCents: 15_000 });
  expect(counted.body.cashBeforeOpeningCents).toBeUndefined();
  await close();
});

test('cash sold without a connection counts in the session in which it was taken', async () => {
  const change = { requireOpenCashSession: true };
  await counter('PATCH /company/settings/sales', change);
  const refused = await sell({ method: 'cash' });
  expect([refused.status, refused.body.error.message]).toEqual([
    422,
    'Abra o caixa para receber em dinheiro.',
  ]);
  expect((await sell({ method: 'pix' })).status).toBe(200);

  const { id } = (await post('open', { openingAmountCents: 0 })).body;
  const createdOfflineAt = new Date().toISOString();
  await post('close', { countedCashCents: 5000 });
  await post('open', { openingAmountCents: 5000 });
  // Another device still shows the first session and tries to close it.
  expect((await post('close', { sessionId: id, countedCashCents: 5000 })).status).toBe(409);
  const clientRequestId = 'venda-sem-internet-1';
  const late = { ...saleOf({ method: 'cash' }), createdOfflineAt, clientRequestId };
  await counter('POST /orders/sync', { orders: [late] });
  const earlier = await counter<CashSession>(`GET /finance/cash/sessions/${id}`);
  expect(earlier.body).toMatchObject({
    expectedCashCents: 5000,
    differenceCents: 0,
    differenceAtClosingCents: 5000,
  });
  expect((await current())?.totals.expectedCashCents).toBe(5000);
});

test('the drawer is for those who operate it or see the books', async () => {
  const owner = await shop.signedIn();
  const { companies } = (await owner<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await owner('POST /auth/switch-company', { companyId: companies[0]?.id });
  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('GET /finance/cash/current')).status).toBe(200);
  const cashier = await shop.signedInWith(['sales.create']);
  expect((await cashier('GET /finance/cash/current')).status).toBe(403);
});
