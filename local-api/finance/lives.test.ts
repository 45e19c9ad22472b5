import {
  type AccountOverview,
  type AccountStatement,
  addDays,
  type Customer,
  type CustomerAccountEntry,
  type DayKey,
  type EntryCreateResult,
  type FinanceAccount,
  laterDay,
  monthOf,
  type Order,
  type PagedList,
  type Product,
  type Purchase,
  shiftMonth,
  type XrayReport,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Chance } from '../demo/chance.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const firstDay = '2025-11-03';
beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime(`${firstDay}T08:00:00-03:00`);
});
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();

/** Fee in cents for R$ 100,00, and days until the money arrives. */
const ways = {
  cash: { method: 'cash', feeCents: 0, days: 0 },
  pix: { method: 'pix', feeCents: 0, days: 0 },
  debit: { method: 'debit_card', feeCents: 199, days: 1 },
  credit: { method: 'credit_card', feeCents: 499, days: 30 },
};
const ofTheBank = ['pix', 'debit', 'credit'];

interface Sold {
  order: Order;
  cents: number;
  landsOn: DayKey;
}

interface Bill {
  id: string;
  cents: number;
  isPaid: boolean;
}

test('whatever happens, all balances hold what they began with and the money that came and went', async () => {
  const chance = new Chance();
  let today: DayKey = firstDay;
  const signIn = async (): Promise<Device> => {
    // At 22:00 in the store, the next day has already begun in UTC.
    vi.setSystemTime(`${today}T22:00:00-03:00`);
    const device = await shop.signedIn();
    const { companies } = (await device<{ companies: { id: string }[] }>('GET /auth/me')).body;
    await device('POST /auth/switch-company', { companyId: companies[1]?.id });
    return device;
  };
  let call = await signIn();
  const post = async <Answer>(address: string, body: object = {}): Promise<Answer> => {
    const answer = await call<Answer>(address, body);
    expect(answer.status, `${address} ${JSON.stringify(answer.body)}`).toBeLessThan(300);
    return answer.body;
  };

  const moved: { day: DayKey; cents: number }[] = [];
  const move = (cents: number, day = today) => moved.push({ cents, day });
  const expectedCents = () =>
    moved.reduce((sum, { day, cents }) => sum + (day <= today ? cents : 0), 0);
  const overview = async () =>
    (await call<AccountOverview>('GET /finance/accounts?includeArchived=true')).body;
  const openAccount = async (openingDate?: DayKey) => {
    const openingBalanceCents = chance.upTo(500) * 100;
    openedWithCents += openingBalanceCents;
    const account = { name: `Banco ${today}`, openingBalanceCents, openingDate };
    return (await post<FinanceAccount>('POST /finance/accounts', account)).id;
  };

  let openedWithCents = 0;
  let bank = await openAccount();
  await post(`PUT /finance/accounts/${bank}/routing`, { methodIds: ofTheBank });
  const goods = { name: 'Vestido', priceCents: 10_000, costCents: 4000 };
  const { id: productId } = await post<Product>('POST /products', goods);
  const ana = await post<Customer>('POST /customers', { name: 'Ana', allowCredit: true });
  const account = `/customers/${ana.id}/account`;
  const sales: Sold[] = [];
  const bills: Bill[] = [];

  const steps: (() => Promise<unknown>)[] = [
    async function sell() {
      const methodId = chance.any(Object.keys(ways) as (keyof typeof ways)[]) ?? 'cash';
      const { method, feeCents, days } = ways[methodId];
      const quantity = chance.upTo(3);
      const order = await post<Order>('POST /orders', {
        items: [{ productId, quantity }],
        payments: [{ method, methodId, amountCents: quantity * 10_000 }],
      });
      const sold = { order, cents: quantity * (10_000 - feeCents), landsOn: addDays(today, days) };
      sales.push(sold);
      move(sold.cents, sold.landsOn);
    },
    async function takeBack() {
      const sold = chance.any(sales);
      const [item] = sold?.order.items ?? [];
      if (!sold || !item || item.returnedQty === item.quantity) return;
      const { id, refundedCents = 0 } = sold.order;
      const items = [{ orderItemId: item.id, quantity: 1 }];
      sold.order = await post<Order>(`POST /orders/${id}/returns`, { items, refund: 'cash' });
      move(refundedCents - (sold.order.refundedCents ?? 0));
    },
    async function cancel() {
      const [sold] = sales.splice(chance.upTo(sales.length) - 1, 1);
      if (!sold) return;
      await post(`POST /orders/${sold.order.id}/cancel`, { reason: 'Desistiu' });
      // The part that was already refunded in cash isn't reversed again, nor is its fee.
      const { totalCents, refundedCents = 0 } = sold.order;
      const backCents = sold.cents * (1 - refundedCents / totalCents);
      move(-Math.round(backCents), laterDay(today, sold.landsOn));
    },
    async function payAccount() {
      const amountCents = chance.upTo(9000);
      const paymentMethod = chance.any(['cash', 'pix']);
      await post(`POST ${account}`, { type: 'payment', amountCents, paymentMethod });
      move(amountCents);
      if (!chance.isOneIn(3)) return;
      const { items } = (await call<PagedList<CustomerAccountEntry>>(`GET ${account}`)).body;
      await post(`POST ${account}/${items[0]?.id}/cancel`);
      move(-amountCents);
    },
    async function enterBill() {
      const type = chance.any(['expense', 'expense', 'income']);
      const bill = { type, description: 'Conta', amountCents: chance.upTo(9000), dueDate: today };
      const isPaid = chance.isOneIn(2);
      const made = await post<EntryCreateResult>('POST /finance/entries', {
        ...bill,
        paid: isPaid,
        repeatMonths: chance.upTo(2),
      });
      const cents = type === 'income' ? bill.amountCents : -bill.amountCents;
      if (isPaid) move(cents);
      for (const [place, { id }] of made.entries.entries()) {
        bills.push({ id, cents, isPaid: isPaid && place === 0 });
      }
    },
    async function buy() {
      const items = [{ productId, description: 'Vestido', quantity: 2, unitCostCents: 4000 }];
      const installments = [3000, 5000].map((amountCents) => ({ amountCents, dueDate: today }));
      const { id } = await post<Purchase>('POST /purchases', { items, installments });
      const { payables } = await post<Purchase>(`POST /purchases/${id}/confirm`);
      for (const { id, amountCents } of payables) {
        bills.push({ id, cents: -amountCents, isPaid: false });
      }
    },
    async function payOrReopen() {
      const bill = chance.any(bills);
      if (!bill) return;
      await post(`POST /finance/entries/${bill.id}/${bill.isPaid ? 'unpay' : 'pay'}`);
      move(bill.isPaid ? -bill.cents : bill.cents);
      bill.isPaid = !bill.isPaid;
    },
    async function transfer() {
      const inUse = (await overview()).accounts.filter(({ isActive }) => isActive);
      const [from, to] = [chance.any(inUse)?.id, chance.any(inUse)?.id];
      const sent = { fromAccountId: from, toAccountId: to, date: today };
      if (from !== to) {
        await post('POST /finance/transfers', { ...sent, amountCents: chance.upTo(9000) });
      }
    },
    async function changeBanks() {
      const before = await overview();
      const former = bank;
      bank = await openAccount(chance.any([undefined, today]));
      const { isDefault } = before.accounts.find(({ id }) => id === former) ?? {};
      const isClosed = !isDefault && chance.isOneIn(2);
      if (isClosed) {
        await post(`PATCH /finance/accounts/${former}`, { isActive: false });
        const { accounts } = await overview();
        for (const { id, balanceCents } of before.accounts) {
          expect(accounts.find((each) => each.id === id)?.balanceCents).toBe(balanceCents);
        }
      } else await post(`PUT /finance/accounts/${former}/routing`, { methodIds: [] });
      await post(`PUT /finance/accounts/${bank}/routing`, { methodIds: ofTheBank });
      if (chance.isOneIn(3)) await post(`PATCH /finance/accounts/${bank}`, { isDefault: true });

      // Archived accounts keep their balance, whichever account receives the payments next.
      const closed = before.accounts.filter(
        ({ id, isActive }) => !isActive || (isClosed && id === former),
      );
      const after = (await overview()).accounts;
      for (const { id, balanceCents } of closed) {
        expect(after.find((each) => each.id === id)?.balanceCents).toBe(balanceCents);
      }
    },
    async function waitForMoney() {
      today = addDays(today, chance.upTo(9));
      call = await signIn();
    },
  ];

  for (let round = 0; round < 300; round++) {
    const step = chance.any(steps);
    await step?.();
    const { totalBalanceCents, archivedBalanceCents } = await overview();
    expect(totalBalanceCents + archivedBalanceCents, `step ${round}: ${step?.name}`).toBe(
      openedWithCents + expectedCents(),
    );
  }

  // The statements end with the accounts' balances, and the months add up to all movements.
  const { accounts } = await overview();
  for (const { id, balanceCents } of accounts) {
    const address = `GET /finance/accounts/${id}/statement?from=${firstDay}&to=${today}`;
    expect((await call<AccountStatement>(address)).body.closingBalanceCents).toBe(balanceCents);
  }
  let netCents = 0;
  for (let month = monthOf(firstDay); month <= monthOf(today); month = shiftMonth(month, 1)) {
    netCents += (await call<XrayReport>(`GET /finance/xray?month=${month}`)).body.cash.netCents;
  }
  expect(netCents).toBe(expectedCents());
});
