/*
 * Checks that a customer's debt which the store strikes off lowers the profit once, and in the
 * right month. Each case plays its steps on the last day of May and the first day of June, and
 * compares both months before and after. It reads the income statement, the xray and the monthly
 * goal through the API, so the three must also agree with each other.
 */
import type {
  Customer,
  CustomerAccountEntry,
  DreReport,
  MonthlyGoal,
  Order,
  PagedList,
  XrayReport,
} from '@torvi/contracts';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { testShop } from '../../testing/testShop.ts';

beforeAll(() => {
  // Only the date is faked. Real timers keep running, so awaited requests aren't held up.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterAll(() => {
  vi.useRealTimers();
});
/**
 * All cases share this shop, so its figures pile up from case to case. That is why the test
 * compares changes and not absolute amounts.
 */
const shop = testShop();

type Step = 'sell' | 'order' | 'hand over' | 'cancel' | 'note' | 'pay' | 'give' | 'take back';

/** Each step is about R$ 100,00. */
test.each<{ what: string; may: Step[]; june: Step[]; lost: [may: number, june: number] }>([
  { what: 'a sale struck off later', may: ['sell'], june: ['give'], lost: [0, 100_00] },
  { what: 'credit that is spent later', may: ['give'], june: ['sell'], lost: [0, 100_00] },
  { what: 'credit that is not spent', may: ['give'], june: [], lost: [0, 0] },
  { what: 'a debt noted by hand', may: ['note', 'give'], june: [], lost: [0, 0] },
  { what: 'a debt that she pays', may: ['sell', 'pay'], june: ['give'], lost: [0, 0] },
  { what: 'an order', may: ['order', 'give'], june: ['hand over'], lost: [0, 100_00] },
  {
    what: 'what was struck off by mistake',
    may: ['sell', 'give'],
    june: ['take back'],
    lost: [0, 0],
  },
  { what: 'a canceled sale', may: ['sell', 'give'], june: ['cancel'], lost: [0, 0] },
])('$what lowers the profit by $lost', async ({ may, june, lost }) => {
  vi.setSystemTime('2025-06-01T09:00:00-03:00');
  const call = await shop.signedIn();
  const { id } = (await call<Customer>('POST /customers', { name: 'Lia', allowCredit: true })).body;
  const account = `/customers/${id}/account`;
  const amountCents = 100_00;
  const sale = {
    customerId: id,
    items: [{ name: 'Saia', quantity: 1, unitPriceCents: amountCents }],
    payments: [{ method: 'store_credit', amountCents }],
  };
  // Holds the id of the latest order, which 'hand over' and 'cancel' need. These steps must
  // therefore come after 'sell' or 'order'.
  let order = '';
  const sell = async (more: object = {}) => {
    order = (await call<Order>('POST /orders', { ...sale, ...more })).body.id;
  };
  const book = (type: string, more: object = {}) =>
    call(`POST ${account}`, { type, amountCents, ...more });
  const acts: Record<Step, () => Promise<unknown>> = {
    sell,
    order: () => sell({ complete: false }),
    'hand over': () => call(`POST /orders/${order}/status`, { status: 'completed' }),
    cancel: () => call(`POST /orders/${order}/cancel`),
    note: () => book('charge'),
    pay: () => book('payment', { paymentMethod: 'pix' }),
    give: () => book('adjustment', { direction: 'credit' }),
    'take back': async () => {
      // Cancels the first entry of the account list, so the credit from 'give' has to be the one
      // listed first.
      const [last] = (await call<PagedList<CustomerAccountEntry>>(`GET ${account}`)).body.items;
      await call(`POST ${account}/${last?.id}/cancel`);
    },
  };
  const told = async (month: string) => {
    const { lines, totals } = (await call<DreReport>(`GET /finance/dre?month=${month}`)).body;
    const { result, sold } = (await call<XrayReport>(`GET /finance/xray?month=${month}`)).body;
    const goal = (await call<MonthlyGoal>(`GET /finance/goals/${month}`)).body;
    expect([result.netProfitCents, goal.profit.actual]).toEqual(
      Array(2).fill(totals.netProfitCents),
    );
    const others = lines.flatMap(({ children = [] }) => children);
    // The label identifies the detail, whichever line it is under. If it is missing, nothing was
    // lost.
    const line = others.find(({ label }) => label === 'Abatido do fiado');
    return {
      lostCents: 0 - (line?.amountCents ?? 0),
      forgivenCents: sold.forgivenCents,
      ...totals,
    };
  };
  const both = async () => [await told('2025-05'), await told('2025-06')] as const;

  // Taken before any step, while the clock is already in June. The clock then goes back to May for
  // the first steps.
  const before = await both();
  vi.setSystemTime('2025-05-31T10:00:00-03:00');
  for (const step of may) await acts[step]();
  vi.setSystemTime('2025-06-01T10:00:00-03:00');
  for (const step of june) await acts[step]();
  const after = await both();
  const change = (field: keyof (typeof before)[0]) =>
    after.map((month, place) => (month[field] ?? 0) - (before[place]?.[field] ?? 0));
  expect(change('lostCents')).toEqual(lost);
  // Apart from the loss, profit must move exactly as net revenue does. In the first case, May
  // gains the sale of 10000 and June loses 10000.
  expect(change('netProfitCents')).toEqual(
    change('netRevenueCents').map((cents, place) => cents - (lost[place] ?? 0)),
  );
  // Only the sums are compared, because the months can differ: forgiven money counts in the month
  // of the sale, the loss in the month given by `lost`.
  const [forgiven = 0, later = 0] = change('forgivenCents');
  expect(forgiven + later).toBe(lost[0] + lost[1]);
});
