/*
 * Plays out sales, account payments, finance entries and stock movements through the API at faked
 * times, then compares the x-ray of a month with amounts worked out by hand in cents. The tests
 * share one clock and, apart from the adjustment cases with a new shop each, one store. Their
 * figures stay apart because each of them uses its own months, so a test that is added needs
 * months that no other one fills. A test moves the clock, acts, and reads the report again, since
 * the same month gives other figures once cards have paid or bills have fallen due.
 */
import type {
  AccountOverview,
  Customer,
  DreReport,
  EntryListPage,
  FinanceCategory,
  Order,
  Product,
  XrayReport,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { orders } from '../../orders/orders.ts';
import { migrateDeposits } from '../../orders/status/cancelOrder.ts';
import { type Device, testShop } from '../../testing/testShop.ts';

// Only Date is faked. Timers and promises keep running for real, so requests still finish while
// the date stands still between two settings of the clock.
beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime('2025-02-10T10:00:00-03:00');
});
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();

/** Sets the clock and signs in to a store whose only sales are those of this file. */
async function on(time: string): Promise<Device> {
  // The offset makes the time local to the store. 23:30 on 28 February is already 1 March in UTC,
  // so a report that took its days from UTC would put that sale in the wrong month.
  vi.setSystemTime(`${time}-03:00`);
  const call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });
  return call;
}

test('the x-ray of a month is the one worked out by hand, and agrees with all other screens', async () => {
  // This is reassigned at each new date. The helpers below read the variable when they run, so
  // they use the latest sign-in without being defined again.
  let call = await on('2025-02-10T10:00:00');
  const name = 'Vestido';
  const goods = { name, priceCents: 10_000, costCents: 4000 };
  const { id: productId } = (await call<Product>('POST /products', goods)).body;
  // The fields in "more" are spread last and so replace the defaults: an order in progress passes
  // an empty list of payments this way. Only the card has a method id that differs from its
  // method.
  const sell = async (quantity: number, method: string, more: object = {}) => {
    const unit = { listPriceCents: 10_000, unitPriceCents: 10_000 };
    const methodId = method === 'credit_card' ? 'credit' : method;
    const payments = [{ method, methodId, amountCents: quantity * 10_000 }];
    const items = [{ productId, name, quantity, ...unit }];
    return (await call<Order>('POST /orders', { items, payments, ...more })).body;
  };
  // Two card payments of February, which arrive on 12 and 30 March with R$ 95,01 each.
  await sell(1, 'credit_card');
  // This card payment arrives 30 days later, on 30 March. That is after the 18th, when the report
  // is first read, so it is scheduled money there and not yet money that came in.
  call = await on('2025-02-28T23:30:00');
  await sell(1, 'credit_card');

  // Eight dresses are sold in March, and one is returned. Ana buys two on account and pays R$ 50,00.
  call = await on('2025-03-03T10:00:00');
  // The order is kept because one of its dresses is returned below. The R$ 100,00 of cash handed
  // back lowers the sales and what was received for them, and also counts among the expenses paid
  // in March.
  const cash = await sell(3, 'cash');
  await sell(2, 'credit_card');
  await sell(1, 'pix');
  const ana = (await call<Customer>('POST /customers', { name: 'Ana', allowCredit: true })).body;
  await sell(2, 'store_credit', { customerId: ana.id });
  // An order that isn't complete stays out of the sales and of the number of orders. It shows up
  // under the sales in progress alone, with R$ 100,00.
  await sell(1, 'cash', { complete: false, payments: [] });
  const returned = [{ orderItemId: cash.items[0]?.id, quantity: 1 }];
  await call(`POST /orders/${cash.id}/returns`, { items: returned, refund: 'cash' });
  const payAccount = (amountCents: number) =>
    call(`POST /customers/${ana.id}/account`, {
      type: 'payment',
      amountCents,
      paymentMethod: 'cash',
    });
  await payAccount(5000);

  // The 18th splits the month: what is due before it is overdue, the days from the 18th to the
  // 24th are the next seven, and the 25th to the 31st are the rest.
  call = await on('2025-03-18T10:00:00');
  const categories = (await call<FinanceCategory[]>('GET /finance/categories')).body;
  const file = (category: string | null, amountCents: number, dueDate: string, more: object = {}) =>
    call('POST /finance/entries', {
      type: 'expense',
      description: category ?? 'Sem categoria',
      amountCents,
      dueDate,
      categoryId: categories.find((each) => each.name === category)?.id ?? null,
      ...more,
    });
  // All entries with these fields leave or enter the drawer on 5 March, whatever month they belong
  // to.
  const paid = { paid: true, paidAt: '2025-03-05' };
  // Paid in March for February: it lowers the cash of March but not its profit, and counts as a
  // late bill.
  await file('Aluguel', 9000, '2025-03-05', { ...paid, competenceDate: '2025-02-01' });
  // Without a competence date the due date decides, so this rent belongs to April and is an early
  // bill of March.
  await file('Aluguel', 8000, '2025-04-05', paid);
  await file('Serviços', 5000, '2025-03-05', { ...paid, type: 'income' });
  await file('Luz, água e internet', 3000, '2025-03-14');
  // Buying goods is no cost of the month in the result, which counts the cost of the pieces sold
  // instead. This bill therefore appears among the open bills only.
  await file('Fornecedores', 20_000, '2025-03-24');
  await file(null, 4000, '2025-03-31');
  await file('Aluguel', 7000, '2025-04-02');
  await file('Outras receitas', 2500, '2025-03-10', { type: 'income' });
  const accounts = (await call<AccountOverview>('GET /finance/accounts')).body;
  const bank = (await call<{ id: string }>('POST /finance/accounts', { name: 'Banco' })).body;
  // A transfer moves money between two accounts of the store. It must change neither the total
  // balance nor what came in or went out.
  await call('POST /finance/transfers', {
    fromAccountId: accounts.accounts[0]?.id,
    toAccountId: bank.id,
    amountCents: 1000,
    date: '2025-03-18',
  });

  // No cash moves during these sessions, so R$ 100,00 is expected in each. The counts differ by
  // −300, 0 and +50 cents, and the middle session must not be reported.
  for (const countedCashCents of [9700, 10_000, 10_050]) {
    await call('POST /finance/cash/open', { openingAmountCents: 10_000 });
    await call('POST /finance/cash/close', { countedCashCents });
  }

  const xray = async () => (await call<XrayReport>('GET /finance/xray?month=2025-03')).body;
  const { sold, cash: moved, result, bills, balances, receivables, checks } = await xray();
  // Eight dresses less the returned one make 70,000 in four orders, 17,500 each. Received are
  // 20,000 in cash after the refund, 10,000 by Pix and 5000 from Ana. Still to come are 20,000 by
  // card, 30 days after 3 March, and the other 15,000 of Ana's debt.
  expect(sold).toMatchObject({
    salesCents: 70_000,
    ordersCount: 4,
    avgTicketCents: 17_500,
    receivedCents: 35_000,
    toReceiveCents: 35_000,
    reasons: [
      { label: 'Cartão de crédito', until: '2025-04-02', amountCents: 20_000 },
      { label: 'Fiado', until: null, amountCents: 15_000 },
    ],
    returnsCents: 10_000,
    inProgress: { count: 1, totalCents: 10_000 },
  });
  // Sales brought in 30,000 in cash, 10,000 by Pix and the February card of 10,000 before its fee
  // of 499. With Ana's 5000 and the services of 5000 that is 60,000. Out went rents of 9000 and
  // 8000, the refund of 10,000 and the fee. The card of 30 March is still scheduled, at 9501 after
  // its fee.
  expect(moved).toMatchObject({
    inCents: 60_000,
    outCents: 27_499,
    netCents: 32_501,
    salesInCents: 50_000,
    fiadoInCents: 5000,
    otherInCents: 5000,
    expensesOutCents: 27_000,
    cardFeesOutCents: 499,
    lateBills: { count: 1, amountCents: 9000 },
    earlyBills: { count: 1, amountCents: 8000 },
    scheduledRestOfMonthCents: 9501,
  });
  // R$ 750,00 minus seven dresses at R$ 40,00, R$ 9,98 in card fees and R$ 30,00 for power. Then − R$ 40,00 and + R$
  // 25,00 of other results.
  expect(result).toMatchObject({
    grossRevenueCents: 75_000,
    operatingResultCents: 43_002,
    netProfitCents: 41_502,
    netMarginPercent: 55.34,
  });
  // The total is more than the three parts together: 3000, 20,000 and 4000 make 27,000, and the
  // rent of 7000 due on 2 April is open too.
  expect(bills).toEqual({
    overdue: { count: 1, amountCents: 3000, oldestDueDate: '2025-03-14' },
    next7Days: { count: 1, amountCents: 20_000 },
    restOfMonth: { count: 1, amountCents: 4000, from: '2025-03-25', to: '2025-03-31' },
    totalOpenCents: 34_000,
  });
  expect(receivables).toEqual({
    count: 1,
    amountCents: 2500,
    overdueCount: 1,
    overdueCents: 2500,
    oldestOverdueDate: '2025-03-10',
  });
  // The checks that found nothing are removed first, so this list also proves that no other check
  // reports a problem. The one for taxes has a count but no amount.
  expect(
    checks.filter(({ severity }) => severity !== 'ok').map((each) => [each.key, each.amountCents]),
  ).toEqual([
    // A Pix payment and a card payment of February: neither method has an account yet.
    ['without_account', 19_501],
    // In one session R$ 3,00 are missing, and another has R$ 0,50 too much.
    ['drawer_differences', 350],
    ['without_category', 4000],
    ['without_taxes', undefined],
  ]);

  // The store had no money before March, because its February cards pay in March. That is why the
  // balance of all its accounts equals the net cash of this one month.
  const overview = (await call<AccountOverview>('GET /finance/accounts')).body;
  expect(overview.totalBalanceCents).toBe(moved.netCents);
  expect(balances).toEqual({ ...overview, asOf: '2025-03-18' });
  const { totals } = (await call<DreReport>('GET /finance/dre?month=2025-03')).body;
  expect(totals.netProfitCents).toBe(result.netProfitCents);
  // The list of paid expenses has to add up to the same 27,000. Card fees aren't entries of that
  // list, so they are compared with neither side.
  const spent = 'type=expense&status=paid&dateField=paid&from=2025-03-01&to=2025-03-31';
  const listed = (await call<EntryListPage>(`GET /finance/entries?${spent}`)).body;
  expect(listed.totals.expenseCents).toBe(moved.expensesOutCents);

  // At the end of the month, the next 7 days include days of the next month.
  call = await on('2025-03-30T10:00:00');
  // On the 30th, the bills of 14 and 24 March are overdue. Those of 31 March and 2 April, 4000 and
  // 7000, fall in the next seven days. These reach to 5 April, which leaves no rest of the month
  // and no dates for it.
  expect((await xray()).bills).toMatchObject({
    overdue: { count: 2 },
    next7Days: { count: 2, amountCents: 11_000 },
    restOfMonth: { count: 0, from: null, to: null },
  });
  // April hasn't begun yet. Its cash must be zero although the card payments of 3 March are due to
  // arrive on 2 April.
  const april = (await call<XrayReport>('GET /finance/xray?month=2025-04')).body;
  expect(april).toMatchObject({
    isCurrentMonth: false,
    sold: { salesCents: 0 },
    cash: { inCents: 0 },
  });

  // The card payments of March have arrived. Ana's payment settles her debt of March before that of April.
  call = await on('2025-04-03T10:00:00');
  // Ana now owes 15,000 from March and 10,000 from April. Her 5000 go to the older debt, so March
  // has received 35,000 + 20,000 from the cards + 5000, and 10,000 of it stays open.
  await sell(1, 'store_credit', { customerId: ana.id });
  await payAccount(5000);
  expect((await xray()).sold).toMatchObject({
    receivedCents: 60_000,
    reasons: [{ label: 'Fiado', amountCents: 10_000 }],
  });
});

test('what came back of a sale on account leaves the card of that sale still to come', async () => {
  const call = await on('2025-05-05T10:00:00');
  const { id } = (await call<Customer>('POST /customers', { name: 'Rosa', allowCredit: true }))
    .body;
  const sold = await call<Order>('POST /orders', {
    customerId: id,
    items: [{ name: 'Saia', quantity: 3, unitPriceCents: 10_000 }],
    payments: [
      { method: 'credit_card', methodId: 'credit', amountCents: 15_000 },
      { method: 'store_credit', amountCents: 15_000 },
    ],
  });
  // One of three skirts comes back, worth 10,000. The whole amount comes off the 15,000 on account
  // and leaves 5000, while the 15,000 by card stay as they were.
  const items = [{ orderItemId: sold.body.items[0]?.id, quantity: 1 }];
  await call(`POST /orders/${sold.body.id}/returns`, { items, refund: 'credit' });
  expect((await call<XrayReport>('GET /finance/xray?month=2025-05')).body.sold).toMatchObject({
    receivedCents: 0,
    reasons: [{ amountCents: 15_000 }, { label: 'Fiado', amountCents: 5000 }],
  });
});

test('a debt paid by card comes when the card pays, and one that was struck off never', async () => {
  const call = await on('2025-07-07T10:00:00');
  const { id } = (await call<Customer>('POST /customers', { name: 'Lia', allowCredit: true })).body;
  const sell = (quantity: number) =>
    call<Order>('POST /orders', {
      customerId: id,
      items: [{ name: 'Saia', quantity, unitPriceCents: 100_00 }],
      payments: [{ method: 'store_credit', amountCents: quantity * 100_00 }],
    });
  const book = (type: string, amountCents: number, more: object) =>
    call(`POST /customers/${id}/account`, { type, amountCents, ...more });
  // Two skirts make a debt of 20,000. Cash pays 3000, the card 4000, the adjustment strikes off
  // 2000 and the returned skirt takes away 10,000, so 1000 is still owed.
  const skirts = (await sell(2)).body;
  await book('payment', 30_00, { paymentMethod: 'cash' });
  await book('payment', 40_00, { paymentMethod: 'credit_card' });
  await book('adjustment', 20_00, { direction: 'credit' });
  const items = [{ orderItemId: skirts.items[0]?.id, quantity: 1 }];
  await call(`POST /orders/${skirts.id}/returns`, { items, refund: 'credit' });
  const july = async () => (await call<XrayReport>('GET /finance/xray?month=2025-07')).body.sold;
  // The three amounts add up to the skirt that stayed sold: 3000 received, 5000 to come and 2000
  // forgiven make 10,000. The card payment waits for its own day, 30 days after 7 July, although
  // it has already settled the debt.
  const expected = {
    salesCents: 100_00,
    receivedCents: 30_00,
    toReceiveCents: 50_00,
    forgivenCents: 20_00,
    reasons: [
      { label: 'Cartão de crédito', until: '2025-08-06', amountCents: 40_00 },
      { label: 'Fiado', until: null, amountCents: 10_00 },
    ],
  };
  expect(await july()).toMatchObject(expected);

  // The payment in August settles the rest of July's debt first.
  await on('2025-08-01T10:00:00');
  // August adds a debt of 10,000 before the payment of 6000. The first 1000 of that payment close
  // July, and the other 5000 belong to August. July's card is still to come, as it pays on the
  // 6th.
  await sell(1);
  await book('payment', 60_00, { paymentMethod: 'cash' });
  expect(await july()).toMatchObject({
    ...expected,
    receivedCents: 40_00,
    toReceiveCents: 40_00,
    reasons: [{ label: 'Cartão de crédito' }],
  });
});

// The steps run in the order in which they are listed, each for the same R$ 100,00. What counts as
// forgiven depends on that order: an adjustment strikes off the sale only if no debt noted by hand
// takes its place and no debit takes it back.
test.each([
  { why: 'a debt noted twice', steps: ['sell', 'note', 'less', 'pay'], forgivenCents: 0 },
  { why: 'one that is taken back', steps: ['sell', 'less', 'more', 'pay'], forgivenCents: 0 },
  {
    why: 'a sale after an old debt was paid',
    steps: ['note', 'pay', 'sell', 'less'],
    forgivenCents: 100_00,
  },
  { why: 'a sale before a new debt', steps: ['sell', 'less', 'note'], forgivenCents: 100_00 },
])('an adjustment for $why changes no profit', async ({ steps, forgivenCents }) => {
  // A shop for each case keeps the debts and the profit of the other cases out of the figures.
  const call = await shop.newShop();
  const { id } = (await call<Customer>('POST /customers', { name: 'Lia', allowCredit: true })).body;
  const amountCents = 100_00;
  const book = (type: string, more: object = {}) =>
    call(`POST /customers/${id}/account`, { type, amountCents, ...more });
  const acts: Record<string, () => Promise<unknown>> = {
    sell: () =>
      call('POST /orders', {
        customerId: id,
        items: [{ name: 'Saia', quantity: 1, unitPriceCents: amountCents }],
        payments: [{ method: 'store_credit', amountCents }],
      }),
    note: () => book('charge'),
    pay: () => book('payment', { paymentMethod: 'pix' }),
    less: () => book('adjustment', { direction: 'credit' }),
    more: () => book('adjustment', { direction: 'debit' }),
  };
  for (const step of steps) {
    // A minute between the steps gives each its own time. Debts and credits are matched by time,
    // so steps at the same moment would have no clear order.
    vi.setSystemTime(Date.now() + 60_000);
    await acts[step]?.();
  }
  // The sale has no cost, so the profit is its full price in each case. Forgiving it only moves
  // the amount from received to forgiven, and a debt noted by hand adds no income.
  expect((await call<XrayReport>('GET /finance/xray')).body).toMatchObject({
    sold: { forgivenCents, receivedCents: amountCents - forgivenCents },
    result: { netProfitCents: amountCents },
  });
});

test('what the shop gave away is named at cost, and what it lost is in the statement', async () => {
  const call = await on('2025-09-05T10:00:00');
  const goods = { name: 'Casaco', priceCents: 10_000, costCents: 4000 };
  const stock = { manageStock: true, initialStock: 20 };
  const { id: productId } = (await call<Product>('POST /products', { ...goods, ...stock })).body;
  const sell = async (quantity: number) => {
    const payments = [{ method: 'pix', amountCents: quantity * 10_000 }];
    return (await call<Order>('POST /orders', { items: [{ productId, quantity }], payments })).body;
  };
  const move = (type: string, quantity: number, reason?: string) =>
    call(`POST /products/${productId}/stock-movements`, { type, quantity, reason });
  // The check is in the answer even when it finds nothing. That is why the first reading is zero
  // pieces and zero cents, and not undefined.
  const unsold = async () => {
    const { checks } = (await call<XrayReport>('GET /finance/xray?month=2025-09')).body;
    const check = checks.find(({ key }) => key === 'unsold_pieces');
    return [check?.count, check?.amountCents];
  };

  // The sales are awaited one after the other, so the stock goes down in a fixed order. Each of
  // the three orders then ends in a different way.
  const [disputed, mistaken, broken] = [await sell(2), await sell(3), await sell(1)];
  // The three pieces go back on the shelf and so leave no trace in the final stock, neither as
  // sold nor as lost.
  await call(`POST /orders/${mistaken.id}/cancel`, { restock: true });
  await move('entry', 5);
  expect(await unsold()).toEqual([0, 0]);
  await call(`POST /orders/${disputed.id}/cancel`, { restock: false });
  const items = [{ orderItemId: broken.items[0]?.id, quantity: 1 }];
  // The customer gets no money but another coat, and the broken one doesn't return to the stock.
  // One piece of this swap is a loss; neither is one that left without a sale.
  const warranty = { refund: 'none', restock: false, taken: [{ productId, quantity: 1 }] };
  await call(`POST /orders/${broken.id}/returns`, { items, ...warranty });
  await move('loss', 1);
  await move('exit', 2, 'Brinde');
  await move('exit', 1, 'Troca da Ana');
  await move('exit', 1, 'Devolução ao fornecedor');
  // Just the two gifts at R$ 40,00 are left. The loss has a movement type of its own, and the last
  // two exits begin with a known reason for an exchange.
  expect(await unsold()).toEqual([2, 8000]);
  // Four coats at 4000 are lost: two of the disputed order, one of the warranty swap and the one
  // booked as a loss. The lengths of the lists must match too, so no other line of the statement
  // may have children.
  const { lines } = (await call<DreReport>('GET /finance/dre?month=2025-09')).body;
  const losses = { label: 'Perdas e faltas de mercadoria', amountCents: -16_000 };
  expect(lines.flatMap(({ children = [] }) => children)).toMatchObject([losses]);
  // 20 + 5 − 2 (disputed) − 1 (broken) − 1 (its replacement) − 1 (lost) − 2 (gifts) − 1 (exchange) − 1 (back to the
  // supplier)
  expect((await call<Product>(`GET /products/${productId}`)).body.stock).toBe(16);
});

// The two cases share the store but lie in different months. Each card pays 30 days after the 5th,
// hence 4 November and 5 December.
test.each([
  { way: 'brought back', month: '2025-10', comesOn: '2025-11-04' },
  { way: 'canceled', month: '2025-11', comesOn: '2025-12-05' },
])('the card that paid for goods which were $way pays for others later', async (swap) => {
  const { way, month, comesOn } = swap;
  const call = await on(`${month}-05T10:00:00`);
  const { id } = (await call<Customer>('POST /customers', { name: 'Eva', allowCredit: true })).body;
  const sell = async (name: string, amountCents: number, payment: object) => {
    const items = [{ name, quantity: 1, unitPriceCents: amountCents }];
    const payments = [{ ...payment, amountCents }];
    return (await call<Order>('POST /orders', { customerId: id, items, payments })).body;
  };
  // Eva has R$ 20,00 of credit as a gift. It is used before her credit for the skirt.
  const present = { type: 'adjustment', direction: 'credit', amountCents: 2000 };
  await call(`POST /customers/${id}/account`, present);
  const skirt = await sell('Saia', 10_000, { method: 'credit_card', methodId: 'credit' });
  const items = [{ orderItemId: skirt.items[0]?.id, quantity: 1 }];
  // Both ways turn the R$ 100,00 paid by card into credit, and neither leaves the skirt among the
  // sales.
  if (way === 'canceled') {
    await call(`POST /orders/${skirt.id}/cancel`, { refundPayments: false, keepAsCredit: true });
  } else {
    await call(`POST /orders/${skirt.id}/returns`, { items, refund: 'credit' });
  }
  // The blouse takes 2000 from the gift, which counts as forgiven, and 10,000 from the skirt's
  // credit. That money hasn't arrived yet, so the blouse is paid on the day when the skirt's card
  // pays.
  await sell('Blusa', 12_000, { method: 'store_credit' });
  expect((await call<XrayReport>(`GET /finance/xray?month=${month}`)).body.sold).toMatchObject({
    salesCents: 12_000,
    receivedCents: 0,
    forgivenCents: 2000,
    reasons: [{ label: 'Cartão de crédito', until: comesOn, amountCents: 10_000 }],
  });
});

test('what the shop keeps of a canceled order is in the result of that day, and no sale', async () => {
  // The orders are placed in January and canceled in February, so the test can tell that the money
  // kept is booked by the day of the cancellation.
  let call = await on('2026-01-28T10:00:00');
  const eva = (await call<Customer>('POST /customers', { name: 'Eva' })).body;
  const order = async (method: string, methodId: string) => {
    const items = [{ name: 'Armação', quantity: 1, unitPriceCents: 30_000 }];
    const payments = [{ method, methodId, amountCents: 10_000 }];
    const sent = { customerId: eva.id, complete: false, items, payments };
    return (await call<Order>('POST /orders', sent)).body.id;
  };
  // Each order has R$ 100,00 paid of R$ 300,00. The store keeps the first, gives back the second
  // and owes the third as credit, so only the first may reach the result.
  const kept = await order('credit_card', 'credit');
  const [refunded, credited] = [await order('cash', 'cash'), await order('cash', 'cash')];
  call = await on('2026-02-02T10:00:00');
  const keep = { refundPayments: false };
  await call(`POST /orders/${kept}/cancel`, keep);
  await call(`POST /orders/${refunded}/cancel`, { refundPayments: true });
  await call(`POST /orders/${credited}/cancel`, { ...keep, keepAsCredit: true });

  // Older orders don't have the amount that the store kept.
  const { db } = shop.api;
  // The field is left out of the copy that is stored, for all three orders. The migration has to
  // work out again which of them left money with the store, and the figures below are read after
  // it.
  for (const { depositCents: _, ...order } of orders.find(db, { customerId: eva.id })) {
    orders.put(db, order);
  }
  migrateDeposits(db);

  const dre = async (query: string) => (await call<DreReport>(`GET /finance/dre?${query}`)).body;
  const { lines, totals } = await dre('month=2026-02');
  const deposits = [{ label: 'Valor retido de vendas canceladas', amountCents: 10_000 }];
  expect(lines.find(({ key }) => key === 'other')?.children).toMatchObject(deposits);
  // What was kept is profit without being revenue. The statement that starts a day after the
  // cancellation must not contain it.
  expect(totals).toMatchObject({ grossRevenueCents: 0, netProfitCents: 10_000 });
  expect((await dre('from=2026-02-03&to=2026-02-28')).totals.netProfitCents).toBe(0);
  expect((await call<XrayReport>('GET /finance/xray?month=2026-02')).body).toMatchObject({
    sold: { salesCents: 0, ordersCount: 0, receivedCents: 0, toReceiveCents: 0 },
    result: { netProfitCents: 10_000, grossRevenueCents: 0 },
    goal: { profit: { actual: 10_000 }, revenue: { actual: 0 } },
  });
  // Canceled orders leave the customer with no purchase, even where the store kept the money.
  expect((await call<Customer>(`GET /customers/${eva.id}`)).body).toMatchObject({
    ordersCount: 0,
    totalSpentCents: 0,
  });
});
