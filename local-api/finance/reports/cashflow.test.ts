/*
 * Compares the cash flow projection with balances worked out by hand. The first test mixes sales,
 * entries and a weekly recurrence in one store and follows the balance from day to day. The second
 * follows a card sale that is partly returned and then canceled.
 */
import {
  addDays,
  type CashflowProjection,
  defaultTimeZone,
  type Order,
  type Product,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../../testing/testShop.ts';

const shop = testShop();
const today = todayInZone(defaultTimeZone);
const inDays = (days: number) => addDays(today, days);

test('the balance of each day is today’s with all that is due until then', async () => {
  const call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  // The expected balances hold for a store without other money, so the test uses the second one.
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });

  const name = 'Bolsa';
  const { id } = (await call<Product>('POST /products', { name, priceCents: 10_000 })).body;
  const item = { productId: id, name, quantity: 1 };
  // The cash sale is in the starting balance at once. The card sale arrives on day 30, less its
  // fee.
  for (const [method, methodId] of [
    ['cash', 'cash'],
    ['credit_card', 'credit'],
  ]) {
    await call('POST /orders', {
      items: [{ ...item, listPriceCents: 10_000, unitPriceCents: 10_000 }],
      payments: [{ method, methodId, amountCents: 10_000 }],
    });
  }
  const enter = (type: string, amountCents: number, days: number) =>
    call('POST /finance/entries', {
      type,
      description: 'Conta',
      amountCents,
      dueDate: inDays(days),
    });
  // A negative number of days makes an entry overdue. The late expense counts today, while the
  // late income of 700 appears only under `excluded`.
  await enter('expense', 4000, -3);
  await enter('expense', 8000, 5);
  await enter('income', 3000, 10);
  await enter('income', 700, -1);
  // Bills exist only for the next 45 days. On day 49 there is none yet, but its amount is expected all the same.
  const weekly = { description: 'Faxina', amountCents: 100, frequency: 'weekly' };
  await call('POST /finance/recurrences', { ...weekly, startDate: inDays(7) });

  const { body } = await call<CashflowProjection>('GET /finance/cashflow?days=60');
  const on = (days: number) => body.series.find(({ date }) => date === inDays(days));
  // The balance goes from 10,000 to 6,000 today and to −2,000 on day 5. The weekly 100 makes it
  // −2,100 on day 7, the lowest point, and 3,000 on day 10 lift it to 900. Days 14, 21 and 28 take
  // 300, so day 30 ends at 600 + 9,501 = 10,101.
  expect(body.startingBalanceCents).toBe(10_000);
  expect(on(0)).toMatchObject({ overduePayablesCents: 4000, balanceCents: 6000 });
  expect(on(5)).toMatchObject({ payablesCents: 8000, balanceCents: -2000 });
  expect(on(10)).toMatchObject({ receivablesCents: 3000, balanceCents: 900 });
  // R$ 100,00 minus a fee of 4,99 %.
  expect(on(30)).toMatchObject({ cardReceivablesCents: 9501, balanceCents: 10_101 });
  expect(on(49)).toMatchObject({ payablesCents: 0, recurrencesOutCents: 100 });
  expect(body).toMatchObject({
    negative: true,
    firstNegativeDate: inDays(5),
    lowest: { date: inDays(7), balanceCents: -2100 },
    excluded: { overdueReceivablesCents: 700, fiadoOutstandingCents: 0 },
  });
  expect((await call('GET /finance/cashflow?days=45')).status).toBe(422);
});

// The customer pays 200.00 by card and gets 100.00 back in cash, which makes the balance −100.00.
// After the cancellation, the shop keeps 100.00 of the card payment, and 95.01 of it arrives after
// the fee of 4.99 %.
test('what the shop keeps of a canceled card sale comes when the card pays', async () => {
  const call = await shop.newShop();
  const items = [{ name: 'Bolsa', quantity: 2, unitPriceCents: 100_00 }];
  const payments = [{ method: 'credit_card', methodId: 'credit', amountCents: 200_00 }];
  const { id, items: sold } = (await call<Order>('POST /orders', { items, payments })).body;
  const returned = [{ orderItemId: sold[0]?.id, quantity: 1 }];
  await call(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });
  await call(`POST /orders/${id}/cancel`);

  const { body } = await call<CashflowProjection>('GET /finance/cashflow?days=60');
  expect(body.startingBalanceCents).toBe(-100_00);
  const moved = body.series.filter(({ netCents }) => netCents !== 0);
  expect(moved).toMatchObject([{ date: inDays(30), cardReceivablesCents: 95_01 }]);
});
