import type {
  AccountOverview,
  AccountStatement,
  CashSession,
  Customer,
  DreReport,
  FinanceAccount,
  Order,
  Product,
  StatementLinePage,
  XrayReport,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { awaitPix, connectSimulator } from '../demo/onlinePayments.ts';
import { orders } from '../orders/orders.ts';
import { provider } from '../payments/provider.ts';
import { testShop } from '../testing/testShop.ts';

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime('2026-03-02T09:00:00-03:00');
});
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();

/**
 * Expected amounts in R$. A dress is sold for 100,00 and was bought for 40,00. On 10 March, both accounts are set up
 * with the balances that they have then.
 *
 *                                          sold    drawer     Banco
 *   2 March: 1 in cash, 1 by Pix         200,00    100,00    100,00
 *   10 March: balances                             150,00  1.000,00   the drawer began with 50,00
 *   1 by credit card, exchanged          100,00                       95,01 on 9 April
 *   3 lent to Ana, who keeps 1           100,00    100,00
 *   2 by debit card: 1 returned for cash,
 *     then the sale is canceled                   −100,00     98,01
 *   2 paid online, then the same                  −100,00     99,01
 *                                        400,00     50,00  1.197,02
 */
test('accounts that are named in the middle of a month leave the whole month in the books', async () => {
  const call = await shop.newShop();
  const { db } = shop.api;
  const on = (time: string) => vi.setSystemTime(`${time}-03:00`);
  const goods = { name: 'Vestido', priceCents: 10_000, costCents: 4000 };
  const stock = { manageStock: true, initialStock: 20 };
  const { id: productId } = (await call<Product>('POST /products', { ...goods, ...stock })).body;
  const sell = async (quantity: number, method: string, methodId: string, more: object = {}) => {
    const payments = [{ method, methodId, amountCents: quantity * 10_000 }];
    const sale = { items: [{ productId, quantity }], payments, ...more };
    return (await call<Order>('POST /orders', sale)).body;
  };
  const takeBack = ({ id, items: [item] }: Order, refund: 'cash' | 'credit') =>
    call(`POST /orders/${id}/returns`, {
      items: [{ orderItemId: item?.id, quantity: 1 }],
      refund,
    });
  const cancel = ({ id }: Order) => call(`POST /orders/${id}/cancel`, { refundPayments: true });

  await call('POST /finance/cash/open', { openingAmountCents: 5000 });
  await sell(1, 'cash', 'cash');
  await sell(1, 'pix', 'pix');

  on('2026-03-10T09:00:00');
  const [drawer] = (await call<AccountOverview>('GET /finance/accounts')).body.accounts;
  const openingDate = '2026-03-10';
  const counted = { openingBalanceCents: 15_000, openingDate };
  await call(`PATCH /finance/accounts/${drawer?.id}`, counted);
  const held = { name: 'Banco', openingBalanceCents: 100_000, openingDate };
  const bank = (await call<FinanceAccount>('POST /finance/accounts', held)).body;
  await call(`PUT /finance/accounts/${bank.id}/routing`, {
    methodIds: ['pix', 'debit', 'credit'],
    providers: ['mercadopago'],
  });

  const newCustomer = async (name: string) =>
    (await call<Customer>('POST /customers', { name, allowCredit: true })).body.id;
  const eva = { customerId: await newCustomer('Eva') };
  await takeBack(await sell(1, 'credit_card', 'credit', eva), 'credit');
  await sell(1, 'store_credit', 'store_credit', eva);

  const ana = { customerId: await newCustomer('Ana'), conditional: { dueAt: null }, payments: [] };
  const bag = await sell(3, 'cash', 'cash', ana);
  await call(`POST /orders/${bag.id}/conditional/close`, {
    returned: [{ orderItemId: bag.items[0]?.id, quantity: 2 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: 10_000 }],
  });

  const paidByCard = await sell(2, 'debit_card', 'debit');
  await takeBack(paidByCard, 'cash');
  await cancel(paidByCard);

  const ordered = await sell(2, 'cash', 'cash', { complete: false, payments: [] });
  const stored = orders.get(db, ordered.id);
  if (!stored) throw new Error('The order is gone');
  connectSimulator(db, stored.companyId);
  const charge = awaitPix(db, stored, { expiresAt: '2026-03-11T12:00:00Z', paysAt: null });
  provider.pay(db, charge.providerChargeId);
  await call(`POST /payments/charges/${charge.id}/refresh`);
  await call(`POST /orders/${ordered.id}/status`, { status: 'completed' });
  await takeBack(ordered, 'cash');
  await cancel(ordered);
  await call('POST /auth/reauth', { password: 'senha-comprida' });
  await call(`POST /payments/charges/${charge.id}/refund`);

  on('2026-03-31T18:00:00');
  const { accounts, totalBalanceCents } = (await call<AccountOverview>('GET /finance/accounts'))
    .body;
  expect(accounts.map(({ balanceCents }) => balanceCents)).toEqual([5000, 119_702]);
  const session = (await call<CashSession>('GET /finance/cash/current')).body;
  expect(session.expectedCashCents).toBe(5000);

  // Money in and out covers the whole month. The opening balance is unknown, since the accounts start on the 10th.
  for (const [account, moved] of [
    [drawer, { inCents: 20_000, outCents: 20_000, closingBalanceCents: 5000 }],
    [bank, { inCents: 29_702, outCents: 0, closingBalanceCents: 119_702 }],
  ] as const) {
    const address = `GET /finance/accounts/${account?.id}/statement?from=2026-03-01&to=2026-03-31`;
    const expected = { ...moved, openingBalanceCents: null };
    expect((await call<AccountStatement>(address)).body).toMatchObject(expected);
  }
  const { sold, cash, result } = (await call<XrayReport>('GET /finance/xray?month=2026-03')).body;
  expect(sold).toMatchObject({
    salesCents: 40_000,
    ordersCount: 4,
    receivedCents: 30_000,
    reasons: [{ label: 'Cartão de crédito', until: '2026-04-09', amountCents: 10_000 }],
  });
  const heldCents = counted.openingBalanceCents + held.openingBalanceCents;
  expect(cash.netCents).toBe(20_000 + totalBalanceCents - heldCents);
  // Customers kept four dresses. The fees are R$ 4,99, R$ 1,99 and R$ 0,99.
  const { totals } = (await call<DreReport>('GET /finance/dre?month=2026-03')).body;
  expect(totals).toMatchObject({ cogsCents: 16_000, variableExpensesCents: 797 });
  expect([totals.netProfitCents, result.netProfitCents]).toEqual([23_203, 23_203]);

  // The bank file starts before the account's opening date, but its payment is already in the books.
  const pix = '<STMTTRN><DTPOSTED>20260302<TRNAMT>100.00<MEMO>PIX RECEBIDO</STMTTRN>';
  const file = Buffer.from(`<OFX><BANKTRANLIST>${pix}</BANKTRANLIST></OFX>`).toString('base64');
  const upload = { fileName: 'extrato.ofx', contentBase64: file };
  await call(`POST /finance/accounts/${bank.id}/statements`, upload);
  const lines = `GET /finance/accounts/${bank.id}/statement-lines`;
  const [line] = (await call<StatementLinePage>(lines)).body.items;
  expect(line?.autoSuggestion).toMatchObject({ kind: 'sale', paid: true });
  const match = { movementRef: line?.autoSuggestion?.ref };
  expect((await call(`POST /finance/statement-lines/${line?.id}/match`, match)).status).toBe(200);
});
