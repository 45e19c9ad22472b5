/*
 * Drives a test shop through its API and checks how sales are booked, whether they are posted
 * directly to `/orders` or synchronised in batches after being made offline. The tests sign in
 * devices, register products, send sales and then read the results back through the API or
 * straight from the database. They share one `shop`, so they count orders relative to an earlier
 * number or read the newest one right after sending it. Changes that would disturb other tests,
 * such as mocks, the page limit and the opened store, are undone within the test that makes them.
 */
import { randomUUID } from 'node:crypto';
import {
  type AuditEntry,
  type Customer,
  type CustomerAccountEntry,
  computeSaleTotals,
  formatOrderNumber,
  type NotificationRecord,
  type Order,
  type PagedList,
  type TeamSeller,
} from '@torvi/contracts';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createLink } from '../../accounts/links.ts';
import { members } from '../../accounts/members.ts';
import { userWithEmail } from '../../accounts/users.ts';
import { accountEntries } from '../../customers/account.ts';
import { Audience } from '../../events/audience.ts';
import { stores } from '../../stores/stores.ts';
import {
  newRequestId,
  offline,
  register,
  sale,
  setHouseRules,
  stockOf,
  sync,
} from '../../testing/counter.ts';
import { type Device, testShop } from '../../testing/testShop.ts';
import { wrongAccounts } from '../../testing/wrongAccounts.ts';
import { wrongBalances } from '../../testing/wrongBalances.ts';
import { orders } from '../orders.ts';

const shop = testShop();
// Both checks return a list of problems that has to be empty after each test, so a test can fail
// here although its own expectations hold.
afterEach(() => {
  expect(wrongBalances(shop.api.db)).toEqual([]);
  expect(wrongAccounts(shop.api.db)).toEqual([]);
});

test('a sale is booked once, however often and by whichever way it is sent', async () => {
  const call = await shop.signedIn();
  const cap = await register(call);
  const [customer] = (await call<PagedList<Customer>>('GET /customers?q=joana')).body.items;
  const onCredit = { method: 'store_credit', methodId: 'fiado', amountCents: 50_00 };
  // All requests below spread this one object, so they carry the same `clientRequestId`, which is
  // how the server can tell that they are one sale.
  const sent = sale(cap, 0, { customerId: customer?.id, payments: [onCredit] });
  const booked = orders.all(shop.api.db).length;

  // Starts three requests together: two direct ones and a batch that contains the sale twice. With
  // the later `sync`, the sale arrives five times in all.
  const [first, second] = await Promise.all([
    call<Order>('POST /orders', sent),
    call<Order>('POST /orders', sent),
    sync(call, { ...sent, ...offline }, { ...sent, ...offline }),
  ]);
  expect(second.body).toEqual(first.body);
  // A sale that is already booked is reported as a success, so that the device can let go of it.
  // `toEqual` also rules out an `owedCents` field, which `bookOrRefuse` adds for missing credit.
  expect(await sync(call, { ...sent, ...offline })).toEqual([
    { clientRequestId: sent.clientRequestId, ok: true },
  ]);

  expect(orders.all(shop.api.db)).toHaveLength(booked + 1);
  expect(await stockOf(call, cap)).toBe(9);
  const after = (await call<Customer>(`GET /customers/${customer?.id}`)).body;
  // Buying on credit lowers the balance: a customer at 0 would stand at -50_00 after one booking
  // and at -100_00 after two.
  expect(after.balanceCents).toBe((customer?.balanceCents ?? 0) - 50_00);
  expect(after.ordersCount).toBe((customer?.ordersCount ?? 0) + 1);
});

test('the team hears which sales count on the same last piece', async () => {
  const call = await shop.signedIn();
  const dress = await register(call, { name: 'Vestido', initialStock: 1 });
  const counter = (await call<Order>('POST /orders', sale(dress, 50_00))).body;
  await sync(call, sale(dress, 50_00, offline));
  // Has to be read before the next sale is sent, because `at(-1)` is whichever order was booked
  // last.
  const late = orders.all(shop.api.db).at(-1);
  await sync(call, sale(dress, 50_00, offline));

  const { items } = (await call<PagedList<NotificationRecord>>('GET /notifications')).body;
  const [first, second] = [counter.number, late?.number ?? 0].map(formatOrderNumber);
  // `toMatchObject` also compares the length of arrays. The third sale, which finds no piece
  // either, must therefore neither add a second notification nor change the two numbers in the
  // first.
  expect(items.filter(({ title }) => title === 'Faltou estoque de Vestido')).toMatchObject([
    {
      body: `Saiu em ${first} e ${second}. Confira quem ficou sem.`,
      link: `/produtos/${dress.id}/movimentacoes`,
    },
  ]);
});

test('the same request of another store is another sale', async () => {
  const [here, there] = [await shop.signedIn(), await shop.signedIn()];
  const { body } = await there<{ company: { id: string }; companies: { id: string }[] }>(
    'GET /auth/me',
  );
  const companyId = body.companies.find(({ id }) => id !== body.company.id)?.id;
  const open = (id: string | undefined) => there('POST /auth/switch-company', { companyId: id });
  await open(companyId);
  const sent = sale(await register(here), 50_00);
  const first = (await here<Order>('POST /orders', sent)).body;
  // Keeps the `clientRequestId` but replaces the product with a typed item. The product belongs to
  // the first store, so `soldItem` would refuse it here before the two sales could be compared.
  const typed = { ...sent, items: [{ name: 'Canga', quantity: 1, unitPriceCents: 50_00 }] };
  expect((await there<Order>('POST /orders', typed)).body.id).not.toBe(first.id);
  // Offline sales that are sent to the wrong store are refused, so that they stay on the device.
  expect(await sync(there, { ...sent, ...offline, clientRequestId: newRequestId() })).toMatchObject(
    [{ ok: false, error: 'Um dos produtos não é desta loja. Tire-o da venda.' }],
  );
  // Switches back, because the next sign-in opens the last store.
  await open(body.company.id);
});

test('the server charges what the counter shows', async () => {
  await setHouseRules(await shop.signedIn(), { surchargeEnabled: true, surchargePercent: 7.5 });
  const call = await shop.signedIn();
  const promoted = await register(call, { priceCents: 49_99, promoPriceCents: 39_99 });
  const weighed = await register(call, { priceCents: 12_90, unit: 'kg' });
  const [customer] = (await call<PagedList<Customer>>('GET /customers?q=joana')).body.items;
  // Mirrors the items of the request below, with the prices that the server has to find by itself,
  // such as the promotional 39_99. The quantities force rounding: 0.35 × 12_90 is 451.5 cents, so
  // both sides must round alike.
  const lines = [
    { quantity: 3, listPriceCents: 49_99, unitPriceCents: 39_99 },
    { quantity: 0.35, listPriceCents: 12_90, unitPriceCents: 12_90 },
    { quantity: 1.005, listPriceCents: 12_90, unitPriceCents: 10_01 },
    { quantity: 2, listPriceCents: 15_00, unitPriceCents: 15_00 },
  ];
  // Calculated first from the lines alone, because the coupon takes a tenth of the subtotal before
  // the discount of 12.5 percent is deducted.
  const subtotalCents = computeSaleTotals({ lines }).subtotalCents;
  const expected = computeSaleTotals({
    lines,
    discount: { type: 'percent', value: 12.5 },
    couponDiscountCents: Math.round(subtotalCents / 10),
    deliveryFeeCents: 9_00,
    surchargePercent: 7.5,
  });
  const { status, body } = await call<Order>('POST /orders', {
    customerId: customer?.id,
    items: [
      { productId: promoted.id, quantity: 3 },
      { productId: weighed.id, quantity: 0.35 },
      { productId: weighed.id, quantity: 1.005, unitPriceCents: 10_01 },
      { name: 'Ajuste', quantity: 2, unitPriceCents: 15_00 },
    ],
    discount: { type: 'percent', value: 12.5 },
    couponCode: 'treino10',
    deliveryType: 'delivery',
    deliveryFeeCents: 9_00,
    payments: [
      { method: 'pix', amountCents: 50_00, label: 'Pix' },
      { method: 'cash', amountCents: expected.totalCents - 50_00, receivedCents: 200_00 },
    ],
  });
  expect(status, JSON.stringify(body)).toBe(200);
  const { grossCents, costTotalCents, ...totals } = expected;
  // Pix covers 50_00 and cash the rest, for which 200_00 is handed over. The change is 200_00 -
  // (total - 50_00), which is 250_00 - total.
  expect(body).toMatchObject({
    ...totals,
    status: 'completed',
    couponCode: 'TREINO10',
    paymentStatus: 'paid',
    paidCents: expected.totalCents,
    changeCents: 250_00 - expected.totalCents,
  });
  expect(body).not.toHaveProperty('costTotalCents');
  expect((await call(`GET /orders/${body.id}`)).body).toEqual(body);
});

test('one sale that fails halfway leaves nothing behind, and holds up none of the others', async () => {
  const call = await shop.signedIn();
  // Each booked sale takes one piece, so the stock goes from 4 to 3 and then to the minimum of 2.
  // If the failed sale kept its piece, it would end at 1.
  const cap = await register(call, { initialStock: 4, minStock: 2 });
  const [customer] = (await call<PagedList<Customer>>('GET /customers?q=joana')).body.items;
  const onCredit = {
    customerId: customer?.id,
    payments: [{ method: 'store_credit', amountCents: 50_00 }],
  };
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Only watches: without a mock implementation, the real `deliver` still runs.
  const told = vi.spyOn(Audience.prototype, 'deliver');
  // Only the sale on credit reaches this failure. A plain `Error` is no `Refusal`, so
  // `bookOrRefuse` throws it on, the transaction is undone, and `resultOf` logs it and goes on
  // with the next sale. Despite its message it doesn't count as a full disk, which would fail the
  // whole request.
  vi.spyOn(accountEntries, 'put').mockImplementationOnce(() => {
    throw new Error('The disk is full');
  });
  onTestFinished(() => void vi.restoreAllMocks());

  const results = await sync(call, sale(cap, 50_00), sale(cap, 0, onCredit), sale(cap, 50_00));
  expect(results.map(({ ok }) => ok)).toEqual([true, false, true]);
  expect(log).toHaveBeenCalledOnce();
  expect(await stockOf(call, cap)).toBe(2);
  const events = told.mock.calls.flatMap(([sent]) => sent.map(({ name }) => name));
  // The failed sale contributes no event, not even a low stock warning, since events of an undone
  // transaction must not reach anyone.
  expect(events.filter((name) => name !== 'notification.created')).toEqual([
    'order.created',
    'stock.low',
    'order.created',
  ]);
});

test('sellers see their own sales, and those that they rang up for others', async () => {
  const owner = await shop.signedIn();
  const seller = await shop.signedIn('vendas@loja.example');
  const sellers = (await seller<TeamSeller[]>('GET /team/sellers')).body;
  const colleague = sellers.find(({ name }) => name === 'Caio Ramos');
  const cap = await register(owner);
  const sent = sale(cap, 50_00, { sellerId: colleague?.userId });
  const forCaio = (await seller<Order>('POST /orders', sent)).body;
  expect(forCaio.sellerName).toBe('Caio Ramos');
  // The sale counts for the colleague, but the seller who recorded it may still open it.
  expect((await seller(`GET /orders/${forCaio.id}`)).status).toBe(200);
  const ownersSale = (await owner<Order>('POST /orders', sale(cap, 50_00))).body;
  expect(await seller(`GET /orders/${ownersSale.id}`)).toMatchObject({
    status: 403,
    body: { error: { message: 'Este pedido já foi concluído, e você só vê as suas vendas.' } },
  });
});

test('offline sales that meet a full disk are not refused, and are all booked later', async () => {
  const call = await shop.signedIn();
  const cap = await register(call, { initialStock: 100 });
  const sales = Array.from({ length: 100 }, () => sale(cap, 50_00, offline));
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => told.mockRestore());
  // SQLite doesn't lower this limit below the current size of the database, so asking for one page
  // freezes it at its present size.
  const { db } = shop.api;
  // No new page fits into the database. Its free pages are too few for so many sales.
  db.exec('pragma max_page_count = 1');
  const { status, body } = await call('POST /orders/sync', { orders: sales });
  // Lifts the limit before anything is expected, because a failed expectation would otherwise
  // leave the shared database frozen.
  db.exec('pragma max_page_count = 4294967294');
  expect({ status, message: body.error?.message }).toEqual({
    status: 500,
    message: expect.stringContaining('disco do servidor está cheio'),
  });

  // Sales booked before the disk filled up stay booked, as each has its own transaction. Sending
  // all 100 again must recognise them, or the stock of 100 would fall below 0.
  expect((await sync(call, ...sales)).every(({ ok }) => ok)).toBe(true);
  expect(await stockOf(call, cap)).toBe(0);
});

test('a queued sale dated before the store existed gets the time of its arrival', async () => {
  const call = await shop.signedIn();
  const product = await register(call);
  const before = new Date().toISOString();
  const createdOfflineAt = '1999-12-31T12:00:00.000Z';
  await sync(call, sale(product, 50_00, { createdOfflineAt }));
  const [booked] = orders.all(shop.api.db).slice(-1);
  // Both moments are ISO strings in UTC with the same width, so comparing them as text compares
  // them in time.
  expect(booked?.createdAt).toSatisfy((moment: string) => moment >= before);
});

test('a sale without a connection falls at its hour, however wrong the clock of its device is', async () => {
  const call = await shop.signedIn();
  const cap = await register(call);
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  // The sale was made 20 minutes ago, on a device whose clock is 5 hours slow.
  const sold = sale(cap, 50_00, { createdOfflineAt: hoursAgo(5 + 1 / 3) });
  // `syncOrders` takes the clock to be 5 hours behind, far beyond the ignored minute, and adds
  // that to the sale's time: 5 h 20 min ago becomes 20 minutes ago.
  await call('POST /orders/sync', { orders: [sold], sentAt: hoursAgo(5) });
  const [booked] = orders.all(shop.api.db).slice(-1);
  // A precision of -5 allows a difference of less than 50,000 milliseconds, which leaves room for
  // the time that the test itself takes.
  expect(Date.parse(booked?.createdAt ?? '')).toBeCloseTo(Date.parse(hoursAgo(1 / 3)), -5);
});

test('what was sold before its seller lost the right is booked, what came after is told', async () => {
  const owner = await shop.signedIn();
  const cap = await register(owner);
  // The time is taken before `signedInWith`, so it isn't later than the member's `soldUntil`. The
  // other sale is dated 5 ms ahead, so that it falls after that moment even on a fast machine.
  const before = sale(cap, 50_00, { createdOfflineAt: new Date().toISOString() });
  const seller = await shop.signedInWith(['products.manage']);
  const after = sale(cap, 50_00, { createdOfflineAt: new Date(Date.now() + 5).toISOString() });
  // The second round repeats what a device does with a refused sale. The refusal is returned
  // rather than thrown out of the transaction, so the first notification is saved and found again,
  // and no second one is made.
  for (const _time of [1, 2]) {
    expect(await sync(seller, before, after)).toMatchObject([
      { ok: true },
      { ok: false, error: 'Você não pode mais vender nesta loja. Avise quem cuida da equipe.' },
    ]);
  }
  const { items } = (await owner<PagedList<NotificationRecord>>('GET /notifications')).body;
  expect(items.filter(({ title }) => title.includes('ficou no aparelho'))).toHaveLength(1);
});

test('an offline sale stays with the member who made it, whoever sends it', async () => {
  const { db } = shop.api;
  const owner = await shop.signedIn();
  const cap = await register(owner);
  const { id: customerId } = (await owner<Customer>('POST /customers', { name: 'Inês' })).body;
  const bia = userWithEmail(db, 'vendas@loja.example') ?? expect.fail();
  const companyId = bia.lastCompanyId ?? '';
  stores.change(db, companyId, { allowSupportAccess: true });
  const userId = userWithEmail(db, 'dona@loja.example')?.id ?? '';
  const token = createLink(db, 'support', { companyId, userId, adminName: 'Léo' });
  const support = shop.device();
  await support('POST /auth/impersonate', { token });
  const manager = await shop.signedIn('gerente@loja.example');

  const onAccount = [{ method: 'store_credit', methodId: 'fiado', amountCents: 50_00 }];
  // Sends one sale on credit and returns the names recorded for it in four places: the order's
  // seller, its first event, the customer's account entry and the audit log. It relies on the
  // account and the log listing their newest entry first.
  const sentBy = async (sender: Device, more: object) => {
    const sent = sale(cap, 0, { customerId, payments: onAccount, ...offline, ...more });
    expect(await sync(sender, sent)).toMatchObject([{ ok: true }]);
    const account = `GET /customers/${customerId}/account`;
    const [entry] = (await owner<PagedList<CustomerAccountEntry>>(account)).body.items;
    const { events, sellerName } = (await owner<Order>(`GET /orders/${entry?.orderId}`)).body;
    const [logged] = (await owner<PagedList<AuditEntry>>('GET /audit?action=sale.')).body.items;
    expect(events).toMatchObject([{ message: expect.stringMatching(/^Chegou em \d\d\/\d\d, \d/) }]);
    return [sellerName, events[0]?.userName, entry?.userName, logged?.actorName];
  };
  const everywhere = (name: string) => [name, name, name, name];

  expect(await sentBy(manager, { madeById: bia.id })).toEqual(everywhere('Bia Nogueira'));
  // Sales saved by an older version of the app don't say who made them.
  expect(await sentBy(manager, {})).toEqual(everywhere('Marcos Tavares'));
  // An id that belongs to no member of the store is ignored, and the sale falls to whoever sent
  // it.
  expect(await sentBy(manager, { madeById: randomUUID() })).toEqual(everywhere('Marcos Tavares'));
  // In a support session `makerOf` disregards `madeById`, so the audit log names the support
  // person and not the seller.
  expect((await sentBy(support, { madeById: bia.id })).at(-1)).toBe('Léo');
  const member = members.first(db, { userId: bia.id, companyId }) ?? expect.fail();
  await owner(`DELETE /team/members/${member.id}`);
  // Removing the member comes last, to show that sales still on a device keep their maker after
  // she has left the team.
  expect(await sentBy(manager, { madeById: bia.id })).toEqual(everywhere('Bia Nogueira'));
});
