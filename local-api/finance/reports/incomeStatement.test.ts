/*
 * Checks the income statement over the HTTP API against figures worked out by hand. The first test
 * sells goods, takes one back and files expenses in several categories, then reads the same data
 * for a month, longer and shorter periods, and after the month has ended. The second checks which
 * periods get the note about the running month. Both move the clock forward, and real time returns
 * after the last test.
 */
import {
  type DreReport,
  defaultTimeZone,
  type EntryListPage,
  type FinanceCategory,
  monthOf,
  monthRange,
  type Order,
  type Product,
  shiftMonth,
  todayInZone,
} from '@torvi/contracts';
import { afterAll, expect, test, vi } from 'vitest';
import { testShop } from '../../testing/testShop.ts';

afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();
const today = todayInZone(defaultTimeZone);
const month = monthOf(today);

/**
 * Signs in anew on each call, so a test can get a fresh session after it has moved the clock.
 */
async function openSecondStore() {
  const call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });
  return call;
}

test('the statement of a month is the one worked out by hand', async () => {
  const call = await openSecondStore();

  const name = 'Vestido';
  const goods = { name, priceCents: 10_000, costCents: 4000 };
  const { id: productId } = (await call<Product>('POST /products', goods)).body;
  const sell = async (quantity: number, method: string, methodId: string) => {
    const unit = { listPriceCents: 10_000, unitPriceCents: 10_000 };
    return (
      await call<Order>('POST /orders', {
        items: [{ productId, name, quantity, ...unit }],
        payments: [{ method, methodId, amountCents: quantity * 10_000 }],
      })
    ).body;
  };
  // Five dresses are sold and one is returned. The card fee is 4,99 % of R$ 200,00.
  await sell(3, 'cash', 'cash');
  const { id, items } = await sell(2, 'credit_card', 'credit');
  const returned = [{ orderItemId: items[0]?.id, quantity: 1 }];
  await call(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });

  const categories = (await call<FinanceCategory[]>('GET /finance/categories')).body;
  // `competence` decides the month of the expense, while the due day is today in all cases. A name
  // without a matching category, such as null, gives an entry without one.
  const file = (category: string | null, amountCents: number, competence = month) =>
    call('POST /finance/entries', {
      type: 'expense',
      description: category ?? 'Sem categoria',
      amountCents,
      dueDate: today,
      competenceDate: `${competence}-01`,
      categoryId: categories.find((each) => each.name === category)?.id ?? null,
    });
  await file('Impostos', 2000);
  await file('Embalagens', 1000);
  await file('Aluguel', 9000);
  await file('Tarifas e juros', 300);
  await file(null, 200);
  // Purchased goods are stock, and this rent is for last month. So neither amount is an expense of this month.
  await file('Fornecedores', 50_000);
  // The only amount of last month, so the previous net profit below is −8,000.
  await file('Aluguel', 8000, shiftMonth(month, -1));
  // A refund without a category isn't an expense, since it already reduces the revenue.
  const refunds = (await call<EntryListPage>('GET /finance/entries?origin=order')).body.items;
  const ids = refunds.map((refund) => refund.id);
  const wiped = { ids, action: 'recategorize', categoryId: null };
  // One refund is affected: the 10,000 paid back in cash for the returned dress.
  expect((await call('POST /finance/entries/batch', wiped)).body).toMatchObject({ affected: 1 });

  const { body } = await call<DreReport>(`GET /finance/dre?month=${month}`);
  // Four dresses remain: 40,000 of revenue and 16,000 of cost. Variable expenses are 1,000 for
  // packaging plus the card fee of 998, which the return in cash doesn't reduce. From 22,000 of
  // gross profit this leaves 20,002, then 11,002 after rent and 10,502 after 300 and 200. Margins
  // are shares of gross revenue: 22,000 ÷ 40,000 is 55 %.
  expect(body.totals).toEqual({
    grossRevenueCents: 40_000,
    deductionsCents: 2000,
    netRevenueCents: 38_000,
    cogsCents: 16_000,
    grossProfitCents: 22_000,
    variableExpensesCents: 1998,
    contributionMarginCents: 20_002,
    fixedExpensesCents: 9000,
    operatingResultCents: 11_002,
    financialResultCents: -300,
    otherResultCents: -200,
    netProfitCents: 10_502,
    grossMarginPercent: 55,
    netMarginPercent: 26.3,
  });
  expect(body.previous?.totals.netProfitCents).toBe(-8000);
  // Amounts outside the result are still listed. The refund stays under its own heading even
  // though its category was removed.
  expect(body.info.outsideResultByCategory.map((each) => [each.name, each.amountCents])).toEqual([
    ['Fornecedores', -50_000],
    ['Devoluções', -10_000],
  ]);
  // In the current month, taxes are a fixed expense: (9.000 + 2.000) ÷ ((20.002 + 2.000) ÷ 40.000)
  expect(body.breakEvenRevenueCents).toBe(19_998);
  expect(body.runningMonthNote).toContain('O mês ainda não acabou');
  // A range from the first of the month until today counts as the current month, so it has the
  // same break-even point.
  const untilToday = `GET /finance/dre?from=${month}-01&to=${today}`;
  expect((await call<DreReport>(untilToday)).body.breakEvenRevenueCents).toBe(19_998);
  // In a longer period, taxes are a share of the sales: (8.000 + 9.000) ÷ (20.002 ÷ 40.000)
  const twoMonths = `from=${shiftMonth(month, -1)}-01&to=${today}`;
  const longer = (await call<DreReport>(`GET /finance/dre?${twoMonths}`)).body;
  expect(longer.breakEvenRevenueCents).toBe(33_997);
  // All sales were made today, so a single day has the full cost of goods.
  const days = await call<DreReport>(`GET /finance/dre?from=${today}&to=${today}`);
  expect(days.body.totals.cogsCents).toBe(16_000);
  // Only a statement for single days explains why the rent may be missing.
  const ofFirst = expect.stringContaining('no dia 1º');
  expect([body.notes, days.body.notes]).toEqual([
    expect.not.arrayContaining([ofFirst]),
    expect.arrayContaining([ofFirst]),
  ]);

  // After the end of the month, taxes are a share of its sales: 9.000 ÷ (20.002 ÷ 40.000)
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${shiftMonth(month, 1)}-01T12:00:00Z`) });
  // The first session may have ended by then.
  const callLater = await openSecondStore();
  const ended = (await callLater<DreReport>(`GET /finance/dre?month=${month}`)).body;
  expect(ended).toMatchObject({ breakEvenRevenueCents: 17_998, runningMonthNote: null });
});

test('only a statement with the whole current month warns that all its bills are in it', async () => {
  // Two months ahead, so the clock also moves forward from where the first test left it.
  const now = shiftMonth(month, 2);
  const { from, to } = monthRange(now);
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${now}-15T12:00:00Z`) });
  // Signs in after the clock has moved, so the session starts at the new time.
  const call = await openSecondStore();
  const hasWarning = async (period: string) =>
    (await call<DreReport>(`GET /finance/dre?${period}`)).body.runningMonthNote !== null;
  // The note needs a period that includes both the first and the last day of the current month.
  // Starting earlier is fine, but ending on the 15th or starting on the 2nd is not. One comparison
  // shows all four results together if it fails.
  expect({
    month: await hasWarning(`month=${now}`),
    longer: await hasWarning(`from=${shiftMonth(now, -1)}-20&to=${to}`),
    untilToday: await hasWarning(`from=${from}&to=${now}-15`),
    withoutFirstDay: await hasWarning(`from=${now}-02&to=${to}`),
  }).toEqual({ month: true, longer: true, untilToday: false, withoutFirstDay: false });
});
