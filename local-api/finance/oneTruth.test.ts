/*
 * Plays one month of a shop through its API and compares accounts, cash sessions, reports, cash
 * flow and CSV exports with amounts worked out by hand. `on` moves the clock and signs in, and the
 * steps between build on each other: stock, balances and open debts carry over from one to the
 * next. Amounts in the code are in cents. A changed step therefore shifts many of the later
 * expectations, and the table above the test has to be worked out again with it.
 */
import type {
  AccountOverview,
  AccountStatement,
  CashflowProjection,
  CashSession,
  Customer,
  DreReport,
  EntryCreateResult,
  EntryListPage,
  FinanceAccount,
  FinanceCategory,
  Order,
  Product,
  Purchase,
  SalesReport,
  XrayReport,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';

beforeAll(() => {
  // Replaces only `Date`, so real timers and whatever waits for them keep running while the test
  // jumps from day to day.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime('2025-12-01T08:00:00-03:00');
});
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();

/** Sets the clock and signs in. `place`: index of the store in the user's list. */
async function on(time: string, place = 1): Promise<Device> {
  // Times are given as local time at UTC−3. This matters for the sale on 31 December at 23:30,
  // which is already 02:30 on 1 January in UTC but has to count for December.
  vi.setSystemTime(`${time}-03:00`);
  const call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[place]?.id });
  return call;
}

/**
 * Expected amounts of December in R$. A dress is sold for 100,00 and was bought for 40,00. "drawer" is the cash session,
 * "Caixa" and "Banco" are the accounts.
 *
 *                                   sold    drawer   Caixa     Banco
 *   opening balance                          100,00  100,00  1.000,00
 *   3 dresses, cash               300,00     300,00  300,00
 *   2, Pix, 10 % discount         180,00                       180,00
 *   1, debit, 1,99 % fee          100,00                        98,01   on the 2nd
 *   2, credit, 4,99 % fee         200,00                       190,02   on the 31st
 *   2, on Ana's account           200,00
 *     she pays 50,00 and 30,00                50,00   50,00     30,00
 *   2, cash, canceled               0,00       0,00    0,00               after 1 was returned
 *   1, cash, sold offline         100,00     100,00  100,00
 *   moved to the bank                       −150,00 −150,00    150,00
 *   rent; power (80,00) unpaid                                −500,00
 *   10 dresses bought, half paid                              −200,00
 *   1, credit, on the 15th        100,00                                95,01 on 14 January
 *   1, Pix, on the 31st at 23:30  100,00                       100,00
 *     and 1 of the 3 is returned  −100,00    −100,00 −100,00
 *                               1.180,00     300,00  300,00  1.048,03
 */
test('all screens and files tell of one month what was worked out by hand', async () => {
  // The helpers below read `call` each time they run, so after a new `on` they act with the new
  // sign-in and at the new time.
  let call = await on('2025-12-01T09:00:00');
  const name = 'Vestido';
  // The purchase later in the month has the same unit cost of 40,00. The cost of the goods sold is
  // therefore the same whichever dresses leave the stock.
  const goods = { name, priceCents: 10_000, costCents: 4000, manageStock: true, initialStock: 20 };
  const { id: productId } = (await call<Product>('POST /products', goods)).body;
  // `methodId` names the shop's payment method and `method` its kind; they differ only for the two
  // cards here. `more` is spread last, so it can replace the items and payments, as the discounted
  // Pix sale does.
  const saleOf = (quantity: number, methodId: string, more: object = {}) => {
    const method = { debit: 'debit_card', credit: 'credit_card' }[methodId] ?? methodId;
    const payments = [{ method, methodId, amountCents: quantity * 10_000 }];
    return { items: [{ productId, quantity }], payments, ...more };
  };
  const sell = async (...sale: Parameters<typeof saleOf>) =>
    (await call<Order>('POST /orders', saleOf(...sale))).body;

  // Gives back one piece of the order's first item and pays the refund in cash, whatever the order
  // was paid with.
  const takeBack = ({ id, items: [item] }: Order) => {
    const items = [{ orderItemId: item?.id, quantity: 1 }];
    return call(`POST /orders/${id}/returns`, { items, refund: 'cash' });
  };

  // The store already has an account, "Caixa" in the table. It gets the same opening balance as
  // the drawer, 100,00, so that both can be compared to the cent.
  const [drawer] = (await call<AccountOverview>('GET /finance/accounts')).body.accounts;
  const openingDate = '2025-12-01';
  const held = { openingBalanceCents: 10_000, openingDate };
  await call(`PATCH /finance/accounts/${drawer?.id}`, held);
  const opening = { name: 'Banco', openingBalanceCents: 100_000, openingDate };
  const bank = (await call<FinanceAccount>('POST /finance/accounts', opening)).body;
  // Cash isn't in this list, so it stays with the default account.
  await call(`PUT /finance/accounts/${bank.id}/routing`, { methodIds: ['pix', 'debit', 'credit'] });

  await call('POST /finance/cash/open', { openingAmountCents: 10_000 });
  const cash = await sell(3, 'cash');
  // The 10 % come from two kinds of discount: the unit price is lowered from 100,00 to 95,00, and
  // 10,00 are taken off the whole order. 2 × 9500 − 1000 = 18,000, and reports have to count both
  // parts as 2000 of discounts.
  await sell(2, 'pix', {
    items: [{ productId, quantity: 2, unitPriceCents: 9500 }],
    discount: { type: 'fixed', value: 1000 },
    payments: [{ method: 'pix', methodId: 'pix', amountCents: 18_000 }],
  });
  const debit = await sell(1, 'debit');
  await sell(2, 'credit');
  const ana = (await call<Customer>('POST /customers', { name: 'Ana', allowCredit: true })).body;
  await sell(2, 'store_credit', { customerId: ana.id });
  // Ana owes 20,000 and pays 5000 into the drawer and 3000 into the bank, so 12,000 stay open
  // until the end of the test.
  for (const [paymentMethod, amountCents] of Object.entries({ cash: 5000, pix: 3000 })) {
    const payment = { type: 'payment', amountCents, paymentMethod };
    await call(`POST /customers/${ana.id}/account`, payment);
  }
  // One dress is returned before the order is canceled, so the cancellation may refund only the
  // other one. Refunding both again would leave the drawer 100,00 short.
  const canceled = await sell(2, 'cash');
  await takeBack(canceled);
  const reason = { reason: 'Desistiu', restock: true, refundPayments: true };
  await call(`POST /orders/${canceled.id}/cancel`, reason);
  // The same 150,00 are recorded twice: the withdrawal lowers what the cash session expects, and
  // the transfer below moves the money between the accounts. With only one of them, drawer and
  // "Caixa" would differ.
  const taken = { type: 'withdrawal', amountCents: 15_000, reason: 'Banco' };
  await call('POST /finance/cash/movements', taken);
  await call('POST /finance/transfers', {
    fromAccountId: drawer?.id,
    toAccountId: bank.id,
    amountCents: 15_000,
    date: openingDate,
  });

  // An offline sale at 17:50 is in the drawer, but is only synced on the next day.
  call = await on('2025-12-01T18:00:00');
  // At this time the session expects 10,000 + 30,000 + 5000 − 15,000 = 30,000, so the count is
  // 9800 too high. The offline sale of 10,000 explains this later and turns the difference into
  // −200.
  const count = { countedCashCents: 39_800 };
  const closed = (await call<CashSession>('POST /finance/cash/close', count)).body;
  expect(closed.differenceCents).toBe(9800);
  call = await on('2025-12-02T09:00:00');
  // Ten minutes before the session was closed. The sale has to join that closed session by this
  // time, not by the time of the sync.
  const createdOfflineAt = '2025-12-01T17:50:00-03:00';
  const clientRequestId = 'venda-sem-internet';
  const [late] = await sync(call, saleOf(1, 'cash', { createdOfflineAt, clientRequestId }));
  expect(late).toMatchObject({ ok: true });

  call = await on('2025-12-15T10:00:00');
  await sell(1, 'credit');
  const categories = (await call<FinanceCategory[]>('GET /finance/categories')).body;
  // The category's name is also the description. An unknown name would give no `categoryId`, so
  // the names have to match the store's categories.
  const bill = async (category: string, amountCents: number, dueDate: string, more: object = {}) =>
    call<EntryCreateResult>('POST /finance/entries', {
      type: 'expense',
      description: category,
      amountCents,
      dueDate,
      categoryId: categories.find((each) => each.name === category)?.id,
      ...more,
    });
  const fromBank = { accountId: bank.id, paidAt: '2025-12-05' };
  await bill('Aluguel', 50_000, '2025-12-05', { ...fromBank, paid: true });
  await bill('Luz, água e internet', 8000, '2025-12-20');
  // 10 × 4000 = 40,000, split into two installments. Only the first is paid below; the second is
  // due in January and therefore missing from December's bills.
  const bought = await call<Purchase>('POST /purchases', {
    items: [{ productId, description: name, quantity: 10, unitCostCents: 4000 }],
    installments: ['2025-12-10', '2026-01-10'].map((dueDate) => ({ dueDate, amountCents: 20_000 })),
  });
  const order = `POST /purchases/${bought.body.id}`;
  const [payable] = (await call<Purchase>(`${order}/confirm`)).body.payables;
  await call(`${order}/receive`, { finish: true });
  await call(`POST /finance/entries/${payable?.id}/pay`, fromBank);

  call = await on('2025-12-31T22:00:00');
  // The drawer starts with what "Caixa" holds by now: 10,000 + 30,000 + 5000 + 10,000 − 15,000 =
  // 40,000.
  await call('POST /finance/cash/open', { openingAmountCents: 40_000 });
  call = await on('2025-12-31T23:30:00');
  await sell(1, 'pix');
  // The sale belongs to the first session, but its refund is paid from the second one, which is
  // open now. The first session's figures must not change.
  await takeBack(cash);

  // Accounts, statements and cash sessions agree.
  const overview = (await call<AccountOverview>('GET /finance/accounts')).body;
  // The balances are 300,00 and 1.048,03. Nothing is unassigned, so each payment has found an
  // account.
  expect(overview).toMatchObject({ totalBalanceCents: 134_803, unassigned: { amountCents: 0 } });
  expect(overview.accounts.map((each) => each.balanceCents)).toEqual([30_000, 104_803]);
  const december = 'from=2025-12-01&to=2025-12-31';
  const statementOf = async (id = '') =>
    (await call<AccountStatement>(`GET /finance/accounts/${id}/statement?${december}`)).body;
  // Incoming are 18,000 + 9801 + 19,002 + 3000 + 15,000 + 10,000 = 74,803, with card payments
  // after their fee. Outgoing are rent and the first installment, 50,000 + 20,000.
  const figures = { openingBalanceCents: 100_000, inCents: 74_803, outCents: 70_000 };
  expect(await statementOf(bank.id)).toMatchObject({ ...figures, closingBalanceCents: 104_803 });
  expect(await statementOf(drawer?.id)).toMatchObject({ closingBalanceCents: 30_000 });
  const session = await call<CashSession>(`GET /finance/cash/sessions/${closed.id}`);
  // The offline sale is now included: 10,000 + 40,000 + 5000 − 15,000 = 40,000, against 39,800
  // counted.
  expect(session.body).toMatchObject({
    expectedCashCents: 40_000,
    differenceCents: -200,
    totals: { cashSalesCents: 40_000, fiadoReceivedCashCents: 5000, withdrawalsCents: 15_000 },
  });
  const current = (await call<CashSession>('GET /finance/cash/current')).body;
  expect(current.expectedCashCents).toBe(30_000);

  // The entries are rent, power, half of the purchase, and a refund of R$ 100,00 for each of two returned dresses.
  const listed = async (query: string) =>
    (await call<EntryListPage>(`GET /finance/entries?${december}&${query}`)).body.totals;
  // 50,000 + 8000 + 20,000 + 2 × 10,000 = 98,000. By date of payment, the power bill of 8000 drops
  // out.
  const bills = { incomeCents: 0, expenseCents: 98_000, balanceCents: -98_000, count: 5 };
  expect(await listed('dateField=due')).toEqual(bills);
  expect(await listed('dateField=paid')).toMatchObject({ balanceCents: -90_000, count: 4 });
  // Called again in January, because only these two figures of December may change with time. The
  // rest is fixed in the function, so a late payment can't alter the month unnoticed.
  const agree = async (toReceiveCents: number, overdueCents: number) => {
    const xray = (await call<XrayReport>('GET /finance/xray?month=2025-12')).body;
    const { totals } = (await call<DreReport>('GET /finance/dre?month=2025-12')).body;
    // The sales that count brought in 98,000. The other 10,000 of `salesInCents` belong to the
    // canceled sale and offset the refund for its returned dress, which is among the expenses.
    // Card fees here are only those of payments that have arrived, 199 + 998 = 1197; the profit
    // also bears the 499 of the sale on the 15th.
    expect(xray).toMatchObject({
      sold: {
        salesCents: 118_000,
        ordersCount: 8,
        returnsCents: 10_000,
        receivedCents: 118_000 - toReceiveCents,
        toReceiveCents,
      },
      cash: {
        salesInCents: 108_000,
        fiadoInCents: 8000,
        otherInCents: 0,
        expensesOutCents: 90_000,
        cardFeesOutCents: 1197,
        netCents: 134_803 - 110_000,
      },
      result: { netProfitCents: 10_304 },
      bills: { overdue: { amountCents: overdueCents }, totalOpenCents: 28_000 },
    });
    // Customers kept twelve dresses, and three card payments cost R$ 16,96 in fees.
    expect(totals).toMatchObject({
      grossRevenueCents: 118_000,
      cogsCents: 48_000,
      variableExpensesCents: 1696,
      fixedExpensesCents: 58_000,
      netProfitCents: 10_304,
    });
  };
  // To receive are Ana's 12,000 and the card sale of the 15th with its full 10,000, before the
  // fee. Overdue is the power bill.
  await agree(22_000, 8000);

  const report = await call<SalesReport>(`GET /reports/sales?period=custom&${december}`);
  // This profit is only revenue minus the cost of goods, without card fees and bills, so it is
  // higher than the net profit above.
  expect(report.body.totals).toMatchObject({
    revenueCents: 118_000,
    profitCents: 118_000 - 48_000,
    discountsCents: 2000,
    canceledCount: 1,
  });
  // The cash refund lowers cash: 30,000 + 10,000 − 10,000. The five amounts add up to the revenue
  // of 118,000.
  const paid = report.body.byPaymentMethod.map((each) => [each.method, each.amountCents]);
  expect(Object.fromEntries(paid)).toEqual({
    cash: 30_000,
    pix: 28_000,
    debit_card: 10_000,
    credit_card: 30_000,
    store_credit: 20_000,
  });

  // The overdue power bill is planned for today (−8000), the second installment for 10 January
  // (−20,000) and the card payment for the 14th (+9501). Ana's debt has no due date here and is
  // reported apart from the series.
  const flow = (await call<CashflowProjection>('GET /finance/cashflow?days=30')).body;
  const changes = flow.series.filter(({ netCents }) => netCents !== 0);
  expect(flow.startingBalanceCents).toBe(134_803);
  expect(changes.map(({ date, balanceCents }) => [date, balanceCents])).toEqual([
    ['2025-12-31', 126_803],
    ['2026-01-10', 106_803],
    ['2026-01-14', 116_304],
  ]);
  expect(flow.excluded.fiadoOutstandingCents).toBe(12_000);

  // The exported files have the same totals.
  const sumIn = async (report: string, title: string) => {
    const address = `GET /exports/${report}?format=csv&period=custom&${december}`;
    const [titles = [], ...rows] = (await call<string>(address)).body
      .trim()
      .split('\r\n')
      .map((line) => line.split(';'));
    const column = titles.indexOf(title);
    // Removing the comma turns "100,00" into 10000, which is the amount in cents; this needs two
    // decimals and no thousands separator. If the title is missing, the cell is undefined and the
    // sum becomes NaN, so a renamed column fails the test.
    return rows.reduce((sum, row) => sum + Number(row[column]?.replace(',', '')), 0);
  };
  // Thirteen dresses at full price, without the canceled order. Minus discounts of 2000 this gives
  // the 128,000 of "Total", from which returns aren't deducted.
  expect(await sumIn('sales', 'Produtos')).toBe(130_000);
  expect(await sumIn('sales', 'Descontos')).toBe(2000);
  expect(await sumIn('sales', 'Total')).toBe(128_000);
  expect(await sumIn('sales', 'Devolvido')).toBe(10_000);
  expect(await sumIn('sales', 'Custo')).toBe(48_000);
  expect(await sumIn('finance-entries', 'Valor')).toBe(-98_000);
  expect(await sumIn('cash-sessions', 'Esperado')).toBe(40_000 + 30_000);
  // Debts are negative in this file: −20,000 + 5000 + 3000.
  expect(await sumIn('fiado', 'Valor')).toBe(-12_000);

  // In January, December stays the same and its last card payment arrives.
  call = await on('2026-01-14T10:00:00');
  // The card sale has been paid out, so only Ana's debt is left to receive. The second installment
  // of 20,000 has joined the power bill as overdue.
  await agree(12_000, 28_000);
  expect((await call<XrayReport>('GET /finance/xray?month=2026-01')).body).toMatchObject({
    sold: { salesCents: 0 },
    cash: { netCents: 9501 },
    balances: { totalBalanceCents: 134_803 + 9501 },
  });

  // A sale that is canceled in January is removed from December, with its cost and fee.
  await call(`POST /orders/${debit.id}/cancel`, reason);
  // The debit sale had added 10,000 − 4000 − 199 = 5801 to December, which leaves 4503. January
  // stays at 0: neither the card payment that arrives nor the cancellation counts as its result.
  for (const [month, netProfitCents] of [
    ['2025-12', 10_304 - (10_000 - 4000 - 199)],
    ['2026-01', 0],
  ]) {
    const { totals } = (await call<DreReport>(`GET /finance/dre?month=${month}`)).body;
    expect(totals.netProfitCents).toBe(netProfitCents);
  }
});
