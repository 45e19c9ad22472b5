/*
 * Runs the finance endpoints against a test shop and compares balances, statements and totals
 * after sales, refunds, bills, transfers and changes of accounts. The tests that share `call`
 * build on each other: the first one creates the bank that later ones look up as 'Banco do
 * bairro', so their order matters. Tests that need exact amounts open a shop of their own, and
 * those near the end put it into `call`. Amounts are in cents, so `100_00` is 100,00.
 */
import type {
  AccountOverview,
  AccountStatement,
  BatchResult,
  Customer,
  EntryCreateResult,
  EntryListPage,
  FinanceAccount,
  FinanceEntry,
  Order,
  Product,
  Purchase,
} from '@torvi/contracts';
import { addDays, defaultTimeZone, noonInZone, todayInZone } from '@torvi/contracts';
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
let call: Device;
/**
 * Calculated once, before a test moves the clock, so it remains the real day even while
 * `waitForTomorrow` is in effect.
 */
const today = todayInZone(defaultTimeZone);

/** Switches to a store without any sales or entries. */
beforeAll(async () => {
  call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });
});

const overview = async () => (await call<AccountOverview>('GET /finance/accounts')).body;
/**
 * Finds open accounts, because the overview leaves out archived ones unless they are asked for. It
 * throws so that a missing account fails here with its name and not later as an undefined balance.
 */
const accountNamed = async (name: string) => {
  const account = (await overview()).accounts.find((each) => each.name === name);
  if (!account) throw new Error(`No account ${name}`);
  return account;
};

/**
 * Sells one piece of a new product at the given amount. `method` is the kind of payment and
 * `methodId` the store's own payment method. They have the same name for cash and Pix, but a
 * credit card payment needs 'credit_card' and 'credit'.
 */
async function sell(amountCents: number, method: string, methodId = method): Promise<Order> {
  const name = 'Boné';
  const product = { name, priceCents: amountCents, costCents: 0 };
  const { id } = (await call<Product>('POST /products', product)).body;
  const item = { productId: id, name, quantity: 1 };
  return (
    await call<Order>('POST /orders', {
      items: [{ ...item, listPriceCents: amountCents, unitPriceCents: amountCents }],
      payments: [{ method, methodId, amountCents }],
    })
  ).body;
}

test('every payment lands once, where its way leads, less the fee and on its day', async () => {
  await sell(10_000, 'cash');
  await sell(20_000, 'pix');
  const card = await sell(30_000, 'credit_card', 'credit');
  const before = await overview();
  // 10_000 in cash and 20_000 of unassigned Pix. The card payment of 30_000 is missing because its
  // money hasn't arrived yet.
  expect(before.totalBalanceCents).toBe(30_000);
  expect(before.unassigned).toMatchObject({ amountCents: 20_000, count: 1, since: today });
  expect(await accountNamed('Caixa da loja')).toMatchObject({
    balanceCents: 10_000,
    receivesUnmappedCash: true,
  });

  // The bank account starts today, so today's Pix payment is added to its opening balance.
  const bank = { name: 'Banco', openingBalanceCents: 500_000, openingDate: today };
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', bank)).body;
  // The routing also applies to payments received before the account existed: the Pix payment
  // moves from the unassigned money into the bank.
  await call(`PUT /finance/accounts/${id}/routing`, { methodIds: ['pix', 'credit'] });
  expect(await accountNamed('Banco')).toMatchObject({ balanceCents: 520_000 });
  expect((await overview()).unassigned.amountCents).toBe(0);

  // The card payment arrives in 30 days, minus a fee of 4,99 %.
  const later = addDays(today, 30);
  const address = `GET /finance/accounts/${id}/statement?from=${today}&to=${later}`;
  const { body } = await call<AccountStatement>(address);
  // The fee on 30_000 is 1497, so 28_503 arrives. Together with the Pix payment, 48_503 comes in,
  // and 500_000 + 48_503 gives the closing balance.
  expect(body).toMatchObject({
    openingBalanceCents: 500_000,
    inCents: 48_503,
    closingBalanceCents: 548_503,
    movements: [
      { date: today, kind: 'sale', amountCents: 20_000, count: 1 },
      { date: later, kind: 'sale', amountCents: 28_503, feeCents: 1497 },
    ],
  });
  await call(`POST /orders/${card.id}/cancel`, {
    reason: 'Desistiu',
    restock: true,
    refundPayments: true,
  });
  const after = (await call<AccountStatement>(address)).body;
  // The reversal falls on the same future day as the card payment and takes back the amount after
  // the fee: 548_503 − 28_503 = 520_000. The movement remains in the list, although its sum is now
  // zero.
  expect(after.closingBalanceCents).toBe(520_000);
  expect(after.movements[1]).toMatchObject({
    description: 'Cartão de crédito, com 1 estorno',
    count: 1,
  });

  // Renaming the account changes nothing else. It has movements, so it can't be deleted.
  await call(`PATCH /finance/accounts/${id}`, { name: 'Banco do bairro' });
  expect(await accountNamed('Banco do bairro')).toMatchObject({
    balanceCents: 520_000,
    openingDate: today,
    type: 'bank',
  });
  expect((await call(`DELETE /finance/accounts/${id}`)).status).toBe(422);
});

test('what is paid of an account arrives where the chosen Pix leads, or else the one in use', async () => {
  const owner = await shop.newShop();
  const bank = async (name: string) =>
    (await owner<FinanceAccount>('POST /finance/accounts', { name })).body.id;
  const methods = [];
  for (const name of ['Antigo', 'Atual', 'Outro']) {
    const accountId = await bank(name);
    // 'Antigo' comes first in the list but is disabled. Code that simply took the first Pix method
    // would pay into the wrong account.
    methods.push({ id: name, type: 'pix', label: name, accountId, enabled: name !== 'Antigo' });
  }
  await owner('PATCH /company/settings/payment', { methods });
  const { id } = (await owner<Customer>('POST /customers', { name: 'Ana' })).body;
  // The first payment names no method and must find the enabled 'Atual' by its type. The second
  // one names 'Outro', which wins although 'Atual' comes before it.
  for (const paid of [{ amountCents: 100_00 }, { amountCents: 30_00, methodId: 'Outro' }]) {
    const payment = { type: 'payment', paymentMethod: 'pix', ...paid };
    await owner(`POST /customers/${id}/account`, payment);
  }
  const { accounts } = (await owner<AccountOverview>('GET /finance/accounts')).body;
  // Accounts come in the order in which they were created: the shop's own drawer, 'Antigo',
  // 'Atual', 'Outro'.
  expect(accounts.map(({ balanceCents }) => balanceCents)).toEqual([0, 0, 100_00, 30_00]);
});

test('what stayed of a Pix that went back follows Pix into its bank', async () => {
  const owner = await shop.newShop();
  // Returns the unassigned money first, then the balances of the accounts in their order. The
  // drawer is the first account, and the bank is added behind it.
  const read = async () => {
    const { accounts, unassigned } = (await owner<AccountOverview>('GET /finance/accounts')).body;
    return [unassigned.amountCents, ...accounts.map(({ balanceCents }) => balanceCents)];
  };
  const { id, items } = (
    await owner<Order>('POST /orders', {
      items: [{ name: 'Boné', quantity: 2, unitPriceCents: 100_00 }],
      payments: [{ method: 'pix', methodId: 'pix', amountCents: 200_00 }],
    })
  ).body;
  const returned = [{ orderItemId: items[0]?.id, quantity: 1 }];
  await owner(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });
  await owner(`POST /orders/${id}/cancel`, { refundPayments: true });
  // The customer paid 200_00 by Pix and got 100_00 back in cash for one piece, which leaves the
  // drawer at −100_00. The cancellation therefore returns only the other 100_00 by Pix, and 100_00
  // of the Pix money stays with the shop, still without an account.
  expect(await read()).toEqual([100_00, -100_00]);

  const bank = (await owner<FinanceAccount>('POST /finance/accounts', { name: 'Banco' })).body;
  await owner(`PUT /finance/accounts/${bank.id}/routing`, { methodIds: ['pix'] });
  // The money that stayed must behave like any unassigned Pix payment: it moves into the bank with
  // the routing, and out again when the routing is removed. The drawer isn't touched by either
  // step.
  expect(await read()).toEqual([0, -100_00, 100_00]);
  await owner(`PUT /finance/accounts/${bank.id}/routing`, { methodIds: [] });
  expect(await read()).toEqual([100_00, -100_00, 0]);
});

test('a bill is paid from an account and opened again, and a transfer changes no total', async () => {
  const bill = { type: 'expense', description: 'Aluguel', amountCents: 3000, dueDate: today };
  const total = (await overview()).totalBalanceCents;
  const drawer = (await accountNamed('Caixa da loja')).balanceCents;
  const { entries } = (await call<EntryCreateResult>('POST /finance/entries', bill)).body;
  const address = `/finance/entries/${entries[0]?.id}`;
  expect(entries[0]).toMatchObject({ status: 'pending', displayStatus: 'due_today' });

  const paid = await call<FinanceEntry>(`POST ${address}/pay`, { paidAt: today });
  // Neither the bill nor the payment names an account or a method, so the money leaves the default
  // account.
  expect(paid.body).toMatchObject({ status: 'paid', accountName: 'Caixa da loja' });
  expect((await accountNamed('Caixa da loja')).balanceCents).toBe(drawer - 3000);
  // Changing the notes of a paid bill must not open it again.
  await call(`PATCH ${address}`, { notes: 'Recibo na gaveta' });
  expect((await call<FinanceEntry>(`GET ${address}`)).body).toMatchObject({ status: 'paid' });
  await call(`POST ${address}/unpay`);
  // Opening the bill again gives the drawer its 3000 back, so the total is the one from before the
  // payment.
  expect((await overview()).totalBalanceCents).toBe(total);

  // Read before the transfer, so that the balances below can be compared with this state.
  const [from, to] = (await overview()).accounts;
  const transfer = { fromAccountId: from?.id, toAccountId: to?.id, amountCents: 700, date: today };
  const { body } = await call<{ id: string }>('POST /finance/transfers', transfer);
  const after = await overview();
  expect(after.totalBalanceCents).toBe(total);
  expect(after.accounts[0]?.balanceCents).toBe((from?.balanceCents ?? 0) - 700);
  const listed = (await call<EntryListPage>('GET /finance/entries')).body;
  // The transfer doesn't appear as income or expense. What remains is the bill, which counts
  // although it is pending again.
  expect(listed.totals).toEqual({
    incomeCents: 0,
    expenseCents: 3000,
    balanceCents: -3000,
    count: 1,
  });
  await call(`DELETE /finance/transfers/${body.id}`);
  expect((await overview()).accounts[0]?.balanceCents).toBe(from?.balanceCents);
});

// A bill can be paid by its own request or by saving its form with `paid`. Both ways must store
// the same data and be undone in the same way.
test.each(['the pay sheet', 'its form'])(
  'a bill that is opened again has the account and the method of before, after %s',
  async (place) => {
    const { id: accountId } = await accountNamed('Banco do bairro');
    const bill = { type: 'expense', description: 'Gás', amountCents: 900, dueDate: today };
    const { entries } = (await call<EntryCreateResult>('POST /finance/entries', bill)).body;
    const address = `/finance/entries/${entries[0]?.id}`;
    const payment = { paidAt: today, accountId, paymentMethod: 'boleto' };
    const start = new Date().toISOString();
    const paid =
      place === 'its form'
        ? await call<FinanceEntry>(`PATCH ${address}`, { ...payment, paid: true })
        : await call<FinanceEntry>(`POST ${address}/pay`, payment);
    expect(paid.body).toMatchObject({ accountId, paymentMethod: 'boleto' });
    // A payment of today has the exact time.
    const moments = [start, paid.body.paidAt, new Date().toISOString()];
    // ISO times in UTC sort as text. If sorting changes nothing, `paidAt` lies between the start
    // of the request and its answer.
    expect(moments.toSorted()).toEqual(moments);
    // Compares the whole entry with the one that was created, so an account or method left over
    // from the payment would fail the test.
    expect((await call<FinanceEntry>(`POST ${address}/unpay`)).body).toEqual(entries[0]);
    // The store is shared with the second run and the tests below, so the bill is removed again.
    await call(`DELETE ${address}`);
  },
);

test('a series is one bill a month, and only what can change does', async () => {
  const series = {
    type: 'expense',
    description: 'Curso',
    amountCents: 1000,
    dueDate: '2025-01-31',
    repeatMonths: 4,
    paid: true,
    paidAt: '2025-01-31',
  };
  const { entries } = (await call<EntryCreateResult>('POST /finance/entries', series)).body;
  // The day is taken from the first bill and limited to the length of the month. Counting on from
  // 28 February would give 28 March instead of 31 March. `paid` applies to the first bill alone,
  // as the others are yet to be paid.
  expect(entries.map(({ dueDate, status }) => [dueDate, status])).toEqual([
    ['2025-01-31', 'paid'],
    ['2025-02-28', 'pending'],
    ['2025-03-31', 'pending'],
    ['2025-04-30', 'pending'],
  ]);
  const ids = entries.map(({ id }) => id);
  const { body } = await call<BatchResult>('POST /finance/entries/batch', { ids, action: 'unpay' });
  // One of the four bills is paid. The other three have nothing to undo and are reported as
  // skipped, without failing the batch.
  expect(body.affected).toBe(1);
  expect(body.skipped).toHaveLength(3);
  // With this scope, the second bill is deleted together with those after it: February, March and
  // April. The paid bill of January stays.
  const deleted = await call(`DELETE /finance/entries/${ids[1]}?scope=future`);
  expect(deleted.body).toEqual({ deleted: 3 });
});

test.each(['the list', 'its form'])(
  'a bill that names an archived account is paid from one that is open, in %s',
  async (place) => {
    const { id } = (await call<FinanceAccount>('POST /finance/accounts', { name: 'Velha' })).body;
    const bill = { type: 'expense', description: 'Luz', amountCents: 900, dueDate: today };
    const { entries } = (
      await call<EntryCreateResult>('POST /finance/entries', { ...bill, accountId: id })
    ).body;
    // The account can be archived while a pending bill still names it. The bill keeps the name of
    // an account that can no longer pay.
    await call(`PATCH /finance/accounts/${id}`, { isActive: false });
    const [{ id: billId } = { id: '' }] = entries;
    if (place === 'the list') {
      // Neither request names an account, so the server must pass over the archived one and fall
      // back to the default account. A user who names an archived account gets an error instead,
      // as the next test shows.
      await call('POST /finance/entries/batch', { ids: [billId], action: 'pay' });
    } else {
      await call(`PATCH /finance/entries/${billId}`, { paid: true, paidAt: today });
    }
    const paid = await call<FinanceEntry>(`GET /finance/entries/${billId}`);
    expect(paid.body).toMatchObject({ status: 'paid', accountName: 'Caixa da loja' });
  },
);

test('no money moves through an account that another device has archived', async () => {
  const opening = { name: 'Velho', openingBalanceCents: 30_000 };
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', opening)).body;
  const other = await accountNamed('Caixa da loja');
  const bill = { type: 'expense', description: 'Luz', amountCents: 900, dueDate: today };
  const file = async (more: object = {}) =>
    (await call<EntryCreateResult>('POST /finance/entries', { ...bill, ...more })).body.entries;
  const ofAccount = { paid: true, paidAt: today, accountId: id };
  // One bill was paid from the account, one is open, and one was paid from another account. They
  // must exist before the account is archived, since a payment from it is refused afterwards.
  const [[paid], [open], [elsewhere]] = [
    await file(ofAccount),
    await file(),
    await file({ ...ofAccount, accountId: other.id }),
  ];
  await call(`PATCH /finance/accounts/${id}`, { isActive: false });

  const before = await overview();
  const transfer = { amountCents: 20_000, date: today };
  const chosen = 'Esta conta foi arquivada. Escolha outra.';
  // Each row has the field that must carry the error, the request and its body. Transfers are
  // tried in both directions, and the row with `elsewhere` moves a paid bill into the archived
  // account.
  for (const [field, request, sent] of [
    ['toAccountId', 'POST /finance/transfers', { fromAccountId: other.id, toAccountId: id }],
    ['fromAccountId', 'POST /finance/transfers', { fromAccountId: id, toAccountId: other.id }],
    ['accountId', `POST /finance/entries/${open?.id}/pay`, { accountId: id }],
    ['accountId', `PATCH /finance/entries/${open?.id}`, ofAccount],
    ['accountId', `PATCH /finance/entries/${elsewhere?.id}`, { accountId: id }],
    ['accountId', 'POST /finance/entries', { ...bill, ...ofAccount }],
  ] as const) {
    const { body } = await call(
      request,
      request.endsWith('transfers') ? { ...transfer, ...sent } : sent,
    );
    expect(body.error?.details?.fields).toEqual({ [field]: chosen });
  }
  // The overview also contains the sum of the archived accounts, so a refused request that had
  // still moved money would show up here.
  expect(await overview()).toEqual(before);

  // Payments from before the account was archived can still be corrected.
  const address = `PATCH /finance/entries/${paid?.id}`;
  // Sends the archived account again, as a form with all its fields would. It is accepted because
  // the bill already belongs to that account. The same id was refused for `elsewhere`, which had a
  // different one.
  const corrected = await call<FinanceEntry>(address, { amountCents: 1000, accountId: id });
  expect(corrected.body).toMatchObject({ status: 'paid', amountCents: 1000, accountName: 'Velho' });
});

test('a bill of a canceled purchase can be corrected, but not paid', async () => {
  const goods = { name: 'Cinto', priceCents: 5000 };
  const { id: productId } = (await call<Product>('POST /products', goods)).body;
  const items = [{ productId, description: 'Cinto', quantity: 2, unitCostCents: 2000 }];
  const { id } = (await call<Purchase>('POST /purchases', { items })).body;
  // Confirming the purchase creates its bills, and canceling the purchase cancels them. The
  // payables are read in between to get the id of the bill.
  const { payables } = (await call<Purchase>(`POST /purchases/${id}/confirm`)).body;
  await call(`POST /purchases/${id}/cancel`, {});
  const address = `PATCH /finance/entries/${payables?.[0]?.id}`;
  expect((await call(address, { paid: true, paidAt: today })).status).toBe(422);
  // Without `paid`, the same request goes through, and the bill remains canceled.
  const noted = await call<FinanceEntry>(address, { notes: 'Desistimos' });
  expect(noted.body).toMatchObject({ status: 'canceled', notes: 'Desistimos' });
});

test('an account keeps what it had when it was archived, and receives nothing from that moment on', async () => {
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', { name: 'Carteira' })).body;
  await call(`PUT /finance/accounts/${id}/routing`, { methodIds: ['pix'] });
  const balances = async () => {
    const { unassigned, archivedBalanceCents } = await overview();
    return { unassignedCents: unassigned.amountCents, archivedBalanceCents };
  };
  const sold = await sell(7000, 'pix');
  // The balance is read and not assumed to be 7000, because assigning Pix to an account can bring
  // earlier payments with it.
  const { balanceCents: heldCents } = await accountNamed('Carteira');
  const before = await balances();
  await call(`PATCH /finance/accounts/${id}`, { isActive: false });
  const archivedBalanceCents = before.archivedBalanceCents + heldCents;
  // Archiving moves the balance from the open to the archived accounts. The payments must not fall
  // back to the unassigned money.
  expect(await balances()).toEqual({ ...before, archivedBalanceCents });

  await sell(3000, 'pix');
  await call(`POST /orders/${sold.id}/cancel`, { reason: 'Desistiu' });
  // The sale of 7000 stays in the archived account, but its reversal comes later and finds no
  // account. Together with the new sale, this gives 3000 − 7000 = −4000 of unassigned money.
  expect(await balances()).toEqual({ unassignedCents: 3000 - 7000, archivedBalanceCents });
});

test('a bank whose first day is corrected counts what it has received since', async () => {
  const owner = await shop.signedIn();
  const { companies } = (await owner<{ companies: { id: string }[] }>('GET /auth/me')).body;
  // This test needs a store with Pix payments from the days before today. Otherwise, an earlier
  // opening date would add nothing to the balance.
  await owner('POST /auth/switch-company', { companyId: companies[0]?.id });
  const balances = async () => {
    const { accounts, totalBalanceCents } = (await owner<AccountOverview>('GET /finance/accounts'))
      .body;
    return { total: totalBalanceCents, bank: accounts.find(({ name }) => name === 'Novo') };
  };
  const { total } = await balances();
  const opened = { name: 'Novo', openingDate: today };
  const { id } = (await owner<FinanceAccount>('POST /finance/accounts', opened)).body;
  await owner(`PUT /finance/accounts/${id}/routing`, { methodIds: ['pix'] });
  const before = await balances();

  await owner(`PATCH /finance/accounts/${id}`, { openingDate: addDays(today, -20) });
  const after = await balances();
  // With the opening date 20 days earlier, Pix payments since then count in the bank. The next
  // valid change sets the date to today again and must restore the first balance exactly.
  expect(after.bank?.balanceCents).toBeGreaterThan(before.bank?.balanceCents ?? 0);
  // An opening date in the future is refused: until then, the account would hold nothing.
  const mistyped = await owner(`PATCH /finance/accounts/${id}`, { openingDate: addDays(today, 1) });
  expect(mistyped.body.error.details?.fields).toHaveProperty('openingDate');
  await owner(`PATCH /finance/accounts/${id}`, { openingDate: today });
  const back = await balances();
  expect(back.bank?.balanceCents).toBe(before.bank?.balanceCents);
  // The total is the same at each step: a payment that the bank doesn't count because of its
  // opening date is still counted elsewhere in the overview.
  expect([before.total, after.total, back.total]).toEqual([total, total, total]);
});

/** Opens a bank account that receives Pix payments. Returns its path. */
async function openForPix(name: string, openingDate: string) {
  const account = { name, openingDate };
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', account)).body;
  await call(`PUT /finance/accounts/${id}/routing`, { methodIds: ['pix'] });
  return `/finance/accounts/${id}`;
}

/**
 * Sets the date to noon of the next day and returns that day. Only `Date` is replaced, so timers
 * keep running and requests can finish. The real clock comes back when the test ends, even if it
 * fails.
 */
function waitForTomorrow() {
  const tomorrow = addDays(today, 1);
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(noonInZone(tomorrow, defaultTimeZone)) });
  onTestFinished(() => void vi.useRealTimers());
  return tomorrow;
}

test.each(['archived', 'deleted'])(
  'a new bank that is %s again takes nothing from the old one, nor does the next',
  async (end) => {
    call = await shop.newShop();
    await openForPix('Antigo', today);
    await sell(7000, 'pix');
    // The argument is evaluated first, so the clock has already moved when the account is created.
    // Otherwise, its opening date would be in the future and refused.
    const mistaken = await openForPix('Engano', waitForTomorrow());
    // Deleting works because the sale was yesterday, before this bank's opening date, and so
    // doesn't count as its history.
    if (end === 'deleted') await call(`DELETE ${mistaken}`);
    else await call(`PATCH ${mistaken}`, { isActive: false });
    expect((await overview()).accounts).toHaveLength(2);
    expect((await accountNamed('Antigo')).balanceCents).toBe(7000);
    // This bank opens on the day of the sale, so it would count the 7000 if the payment still
    // followed the Pix routing. The payment must stay with 'Antigo', which received it.
    await openForPix('Certo', today);
    expect((await accountNamed('Antigo')).balanceCents).toBe(7000);
  },
);

test('money without an account has none again when its first bank is deleted', async () => {
  call = await shop.newShop();
  await sell(7000, 'pix');
  const mistaken = await openForPix('Engano', waitForTomorrow());
  await call(`DELETE ${mistaken}`);
  // No earlier bank had Pix here, so the payment returns to the unassigned money. It must neither
  // disappear nor stay with the deleted account.
  expect((await overview()).unassigned.amountCents).toBe(7000);
});

// An account can become the default when it is created or by a later change. The safe is of type
// 'cash', so it would be an obvious place for cash payments, but it must not take them either.
test.each([
  { way: 'a new bank', type: 'bank', isDefault: true },
  { way: 'a bank that is there', type: 'bank', isDefault: false },
  { way: 'a safe', type: 'cash', isDefault: true },
])(
  'cash stays in the drawer when $way becomes the default account',
  async ({ type, isDefault }) => {
    call = await shop.newShop();
    await sell(5000, 'cash');
    const opened = { name: 'Banco', type, isDefault };
    const { id } = (await call<FinanceAccount>('POST /finance/accounts', opened)).body;
    if (!isDefault) await call(`PATCH /finance/accounts/${id}`, { isDefault: true });
    await sell(2000, 'cash');
    expect((await accountNamed('Banco')).isDefault).toBe(true);
    // The sale before the change and the one after it are both in the drawer: 5000 + 2000. The
    // former default account keeps the payment methods that it received until then.
    expect((await accountNamed('Caixa da loja')).balanceCents).toBe(7000);
  },
);

test('a drawer that was archived for a while takes no cash back from the bank', async () => {
  call = await shop.newShop();
  await sell(5000, 'cash');
  const { id } = await accountNamed('Caixa da loja');
  await call('POST /finance/accounts', { name: 'Banco', isDefault: true });
  await call(`PATCH /finance/accounts/${id}`, { isActive: false });
  // The drawer is archived, so the default account takes this payment. It must stay there when the
  // drawer is opened again.
  await sell(2000, 'cash');
  await call(`PATCH /finance/accounts/${id}`, { isActive: true });
  await sell(1000, 'cash');
  expect((await accountNamed('Banco')).balanceCents).toBe(2000);
  // The drawer has its 5000 from before and the 1000 from after it was reopened. The 2000 in
  // between remain in the bank.
  expect((await accountNamed('Caixa da loja')).balanceCents).toBe(6000);
});
