import {
  type AuditEntry,
  type Coupon,
  type Customer,
  type CustomerAccountEntry,
  defaultTimeZone,
  type EntryCreateResult,
  type FinanceEntry,
  formatDayMonthYear,
  type Order,
  type PagedList,
  type Product,
  type Recurrence,
  type Supplier,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { inTransaction } from '../database/database.ts';
import { makeAllBills } from '../finance/recurrences/bills.ts';
import { recurrences } from '../finance/recurrences/recurrences.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
const today = todayInZone(defaultTimeZone);

const entriesFor = async (call: Device, query = '') =>
  (await call<PagedList<AuditEntry>>(`GET /audit?${query}`)).body.items;

const enterBill = async (call: Device, bill: object) => {
  const sent = { type: 'expense', dueDate: today, ...bill };
  const { entries } = (await call<EntryCreateResult>('POST /finance/entries', sent)).body;
  return entries[0]?.id ?? '';
};

test('a deleted bill is known by its name, supplier, day and amount, but not to everybody', async () => {
  const owner = await shop.signedIn();
  const supplier = (await owner<Supplier>('POST /suppliers', { name: 'Casa da Luz' })).body;
  const bill = { description: 'Lâmpadas', amountCents: 650_00, supplierId: supplier.id };
  const id = await enterBill(owner, bill);
  const manager = await shop.signedIn('gerente@loja.example');
  await manager(`DELETE /finance/entries/${id}`);
  const [deleted] = await entriesFor(owner, 'q=lampadas');
  expect(deleted).toMatchObject({
    action: 'finance_entry.deleted',
    actorName: 'Marcos Tavares',
    summary: 'Lâmpadas · Casa da Luz',
    severity: 'notice',
    metadata: { amountCents: 650_00, dueDate: formatDayMonthYear(today) },
    sealed: true,
  });

  const reader = await shop.signedInWith(['audit.view']);
  const hidden = { summary: null, changes: null, metadata: null, sealed: true };
  expect((await entriesFor(reader)).find((entry) => entry.id === deleted?.id)).toEqual({
    ...deleted,
    ...hidden,
  });
  expect(await entriesFor(reader, 'q=lampadas')).toEqual([]);
});

test('several bills at once have one entry each, with what was done', async () => {
  const call = await shop.signedIn();
  const ids = [
    await enterBill(call, { description: 'Água', amountCents: 80_00 }),
    await enterBill(call, { description: 'Luz', amountCents: 210_00 }),
  ];
  const missing = '00000000-0000-4000-8000-000000000000';
  await call('POST /finance/entries/batch', {
    action: 'pay',
    ids: [...ids, missing],
    paidAt: today,
  });
  await call('POST /finance/entries/batch', { action: 'unpay', ids });
  await call('POST /finance/entries/batch', { action: 'delete', ids });
  const log = await entriesFor(call, 'pageSize=6');
  expect(
    log.map(({ action, summary, metadata }) => [action, summary, metadata?.['amountCents']]),
  ).toEqual([
    ['finance_entry.deleted', 'Luz', 210_00],
    ['finance_entry.deleted', 'Água', 80_00],
    ['finance_entry.unpaid', 'Luz', 210_00],
    ['finance_entry.unpaid', 'Água', 80_00],
    ['finance_entry.paid', 'Luz', 210_00],
    ['finance_entry.paid', 'Água', 80_00],
  ]);
});

test('each bill of a deleted series has an entry, and a paid one names the account', async () => {
  const call = await shop.signedIn();
  const bill = { description: 'Reforma', amountCents: 200_00, repeatMonths: 3 };
  const id = await enterBill(call, bill);
  const all = (await call<PagedList<FinanceEntry>>('GET /finance/entries?q=reforma')).body.items;
  const last = all.find(({ installment }) => installment === 3);
  await call(`PATCH /finance/entries/${last?.id}`, { amountCents: 650_00 });
  const paid = (await call<FinanceEntry>(`POST /finance/entries/${id}/pay`, {})).body;
  await call(`DELETE /finance/entries/${id}?scope=all`);
  const log = await entriesFor(call, 'pageSize=3');
  const day = formatDayMonthYear(today);
  expect(
    log.map(({ action, summary, metadata }) => [action, summary, metadata]).sort(),
  ).toMatchObject([
    [
      'finance_entry.deleted',
      'Reforma · 1 de 3',
      { amountCents: 200_00, paidOn: day, accountId: paid.accountName },
    ],
    ['finance_entry.deleted', 'Reforma · 2 de 3', { amountCents: 200_00 }],
    ['finance_entry.deleted', 'Reforma · 3 de 3', { amountCents: 650_00 }],
  ]);
});

test('payments name their method, and a reversal says what was reversed', async () => {
  const owner = await shop.signedIn();
  const { id } = (await owner<Customer>('POST /customers', { name: 'Rita Lima' })).body;
  const account = `/customers/${id}/account`;
  await owner(`POST ${account}`, { type: 'payment', amountCents: 50_00, paymentMethod: 'pix' });
  const [entry] = (await owner<PagedList<CustomerAccountEntry>>(`GET ${account}`)).body.items;
  await owner(`POST ${account}/${entry?.id}/cancel`);
  const [reversed, paid] = await entriesFor(owner);
  expect(paid?.metadata).toEqual({ amountCents: 50_00, paymentMethod: 'pix' });
  expect(reversed?.metadata).toMatchObject({ reversedEntry: 'Pagamento recebido' });

  const items = [{ name: 'Vestido', quantity: 1, unitPriceCents: 200_00 }];
  const payments = [
    { method: 'cash', methodId: 'cash', amountCents: 20_00 },
    { method: 'pix', methodId: 'pix', amountCents: 30_00 },
  ];
  const discount = { type: 'fixed', value: 150_00 };
  await owner('POST /orders', { items, payments, discount });
  const sale = { totalCents: 50_00, discountCents: 150_00 };
  const [sold] = await entriesFor(owner);
  expect(sold?.metadata).toEqual({ ...sale, payments: 'Dinheiro R$ 20,00, Pix R$ 30,00' });
  const reader = await shop.signedInWith(['audit.view']);
  expect((await entriesFor(reader, 'action=sale.'))[0]?.metadata).toEqual(sale);
});

test('a drawer with missing cash is important, but only for those who may know', async () => {
  const owner = await shop.signedIn();
  await owner('POST /finance/cash/close', { countedCashCents: 0 });
  await owner('POST /finance/cash/open', { openingAmountCents: 300_00 });
  await owner('POST /finance/cash/close', { countedCashCents: 0 });
  const reader = await shop.signedInWith(['audit.view']);
  const closed = 'action=cash.closed&pageSize=1';
  expect((await entriesFor(owner, `${closed}&severity=notice`))[0]).toMatchObject({
    severity: 'notice',
    metadata: { differenceCents: -300_00 },
  });
  expect(await entriesFor(reader, `${closed}&severity=notice`)).toEqual([]);
  expect((await entriesFor(reader, `${closed}&severity=info`))[0]?.severity).toBe('info');
});

test('new bills of a fixed expense are logged once, and hours without any not at all', async () => {
  const owner = await shop.signedIn();
  const { db } = shop.api;
  const rent = {
    description: 'Aluguel',
    amountCents: 900_00,
    frequency: 'weekly',
    startDate: today,
  };
  await owner('POST /finance/recurrences', rent);
  const all = (await owner<Recurrence[]>('GET /finance/recurrences')).body;
  const id = all.find(({ description }) => description === 'Aluguel')?.id ?? '';
  recurrences.change(db, id, { billed: [] });
  for (let hour = 0; hour < 3; hour++) inTransaction(db, () => makeAllBills(db));
  const [made, before] = await entriesFor(owner);
  expect(made).toMatchObject({
    action: 'finance_recurrence.generated',
    actorType: 'system',
    summary: 'Aluguel',
    metadata: { amountCents: 900_00, generated: 7 },
  });
  expect(before?.action).toBe('finance_recurrence.created');
});

test('a return and a changed coupon are told in words and amounts', async () => {
  const owner = await shop.signedIn();
  const cap = { name: 'Boné', priceCents: 40_00, costCents: 10_00 };
  const { id: productId } = (await owner<Product>('POST /products', cap)).body;
  const payments = [{ method: 'pix', methodId: 'pix', amountCents: 80_00 }];
  const sale = { items: [{ productId, quantity: 2 }], payments };
  const order = (await owner<Order>('POST /orders', sale)).body;
  const items = [{ orderItemId: order.items[0]?.id, quantity: 1 }];
  const wish = { items, refund: 'cash', reason: 'Defeito' };
  await owner(`POST /orders/${order.id}/returns`, wish);
  const [returned] = await entriesFor(owner);
  expect(returned?.changes).toBeNull();
  expect(returned?.metadata).toEqual({
    amountCents: 40_00,
    refund: 'cash',
    returned: 'Boné',
    reason: 'Defeito',
  });

  const discount = { code: 'VALE10', discountType: 'fixed', discountValue: 10_00 };
  const coupon = (await owner<Coupon>('POST /coupons', discount)).body;
  await owner(`PATCH /coupons/${coupon.id}`, { discountValue: 25_00 });
  expect((await entriesFor(owner))[0]).toMatchObject({
    summary: 'VALE10',
    changes: { discountValue: { from: 'R$ 10,00', to: 'R$ 25,00' } },
  });
});

const fiado = (amountCents: number) => ({ method: 'store_credit', methodId: 'fiado', amountCents });
const cash = (amountCents: number) => ({ method: 'cash', methodId: 'cash', amountCents });

/** Sells two dresses for R$ 100,00 each, and returns a function that takes some of them back. */
async function sellDresses(owner: Device, payments: readonly object[]) {
  const { id: customerId } = (await owner<Customer>('POST /customers', { name: 'Eva' })).body;
  const items = [{ name: 'Vestido', quantity: 2, unitPriceCents: 100_00 }];
  const { id, ...order } = (await owner<Order>('POST /orders', { items, payments, customerId }))
    .body;
  const takeBack = (quantity: number, wish: object) =>
    owner(`POST /orders/${id}/returns`, {
      items: [{ orderItemId: order.items[0]?.id, quantity }],
      ...wish,
    });
  return { id, takeBack };
}

test.each([
  {
    sale: 'on fiado',
    payments: [fiado(200_00)],
    wish: { refund: 'cash' },
    told: { reversed: 'Fiado R$ 200,00' },
  },
  {
    sale: 'partly on fiado',
    payments: [cash(80_00), fiado(120_00)],
    wish: { refund: 'cash' },
    told: { reversed: 'Fiado R$ 120,00', amountCents: 80_00, refund: 'cash' },
  },
  {
    sale: 'partly on fiado',
    payments: [cash(80_00), fiado(120_00)],
    wish: { refund: 'credit' },
    told: { reversed: 'Fiado R$ 120,00', creditCents: 80_00 },
  },
  {
    sale: 'in cash',
    payments: [cash(200_00)],
    wish: { refund: 'none', taken: [{ name: 'Saia', quantity: 1 }] },
    told: { refund: 'none', taken: 'Saia' },
  },
])(
  'when goods sold $sale come back, the log names only the money that moved ($wish.refund)',
  async ({ payments, wish, told }) => {
    const owner = await shop.signedIn();
    const { takeBack } = await sellDresses(owner, payments);
    await takeBack(2, wish);
    const [returned] = await entriesFor(owner);
    expect(returned?.metadata).toEqual({ ...told, returned: '2x Vestido' });
  },
);

test('a canceled sale only reverses the fiado that was left after a return', async () => {
  const owner = await shop.signedIn();
  const { id, takeBack } = await sellDresses(owner, [fiado(200_00)]);
  await takeBack(1, { refund: 'cash' });
  await owner(`POST /orders/${id}/cancel`, { reason: 'Desistiu' });
  const [canceled] = await entriesFor(owner);
  expect(canceled?.metadata).toMatchObject({ reversed: 'Fiado R$ 100,00' });
});
