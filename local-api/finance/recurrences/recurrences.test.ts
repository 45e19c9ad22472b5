/*
 * Checks over the HTTP API how recurrences create, change, remove and restore their bills. The
 * clock stands still at noon on January 5, 2026, a Monday, so due days can be worked out by hand.
 * `bill` creates a recurrence and returns functions that read its bills and change its terms, and
 * `generate` asks for bills that are still to be created. The tests share one shop, and the last
 * one moves the clock, so their order matters.
 */
import {
  addDays,
  defaultTimeZone,
  type EntryListPage,
  type FinanceEntry,
  type Recurrence,
  type RecurrenceResult,
  todayInZone,
} from '@torvi/contracts';
import { afterAll, expect, test, vi } from 'vitest';
import { type Device, testShop } from '../../testing/testShop.ts';

// Replaces only `Date`. Timers keep running, so asynchronous work that waits for one still
// finishes.
vi.useFakeTimers({ toFake: ['Date'] });
vi.setSystemTime('2026-01-05T12:00:00-03:00');
afterAll(() => {
  vi.useRealTimers();
});
const shop = testShop();
/**
 * Has to come after the clock is set, since it is read once while the module loads.
 */
const today = todayInZone(defaultTimeZone);

/** Creates a weekly bill that starts today, so that 7 bills are due in the next 45 days. */
async function bill(call: Device, terms: object = {}) {
  // `terms` is spread last, so a test can replace any of these defaults.
  const weekly = {
    description: 'Faxina',
    amountCents: 12_000,
    frequency: 'weekly',
    startDate: today,
    ...terms,
  };
  const created = await call<RecurrenceResult>('POST /finance/recurrences', weekly);
  const all = (await call<Recurrence[]>('GET /finance/recurrences')).body;
  // Takes the last recurrence of the list as the one just created. Earlier tests may have left
  // others before it.
  const { id } = all.at(-1) ?? { id: '' };
  // A function rather than a list, so that each call reads the current bills. They are sorted by
  // due day, which lets tests pick the first or last one by position.
  const bills = async (): Promise<FinanceEntry[]> =>
    (await call<EntryListPage>(`GET /finance/entries?recurrenceId=${id}&sort=date_asc`)).body.items;
  const change = async (body: object) =>
    (await call<RecurrenceResult>(`PATCH /finance/recurrences/${id}`, body)).body;
  return { id, generated: created.body.generated, bills, change };
}

const generate = async (call: Device) =>
  (await call<RecurrenceResult>('POST /finance/recurrences/generate')).body.generated;

// The weekly bills fall on days 0, 7, 14 and so on up to 42. The second one moves from day 7 to
// day 9 and the third is deleted, yet nothing new is created, because `billed` keeps the key of a
// bill whatever happens to it. Seven minus the deleted one leaves 6.
test('every occurrence has one bill, also when that was moved, paid or deleted', async () => {
  const call = await shop.signedIn();
  const { generated, bills } = await bill(call);
  expect(generated).toBe(7);
  const [first, second, third] = await bills();
  await call(`POST /finance/entries/${first?.id}/pay`, {});
  await call(`PATCH /finance/entries/${second?.id}`, { dueDate: addDays(today, 9) });
  await call(`DELETE /finance/entries/${third?.id}`);
  expect(await generate(call)).toBe(0);
  expect(await bills()).toHaveLength(6);
});

// The paid bill isn't open, so the pause removes 6 of the 7, and the same 6 return when it ends.
test('a pause takes the open bills back, and its end makes them again', async () => {
  const call = await shop.signedIn();
  const { bills, change } = await bill(call);
  const [first] = await bills();
  await call(`POST /finance/entries/${first?.id}/pay`, {});
  expect(await change({ isActive: false })).toMatchObject({ removedPending: 6, generated: 0 });
  expect(await generate(call)).toBe(0);
  expect(await change({ isActive: true })).toMatchObject({ removedPending: 0, generated: 6 });
  expect(await bills()).toHaveLength(7);
});

test('a pause gives back what it took, also a bill that was moved or corrected by hand', async () => {
  const call = await shop.signedIn();
  const rent = { frequency: 'monthly', startDate: today, amountCents: 300_000 };
  const { bills, change } = await bill(call, rent);
  const [first] = await bills();
  const corrected = { dueDate: addDays(today, 3), amountCents: 310_000, documentNumber: '42' };
  await call(`PATCH /finance/entries/${first?.id}`, corrected);
  // The state that the end of the pause has to bring back exactly, including the ids and the
  // corrected fields.
  const before = await bills();
  // The new due day has passed when the pause ends.
  await change({ dayOfMonth: 2, applyToPending: false });
  // With day 2, the schedule itself would start in February, since January 2 lies before its start
  // on January 5. So January's bill can't come from the schedule again and has to be restored from
  // what was set aside.
  expect(await change({ isActive: false })).toMatchObject({ removedPending: before.length });
  expect(await bills()).toEqual([]);
  expect(await change({ isActive: true })).toMatchObject({ generated: before.length });
  expect(await bills()).toEqual(before);
});

test('new terms reach the open bills, and a new day replaces them without doubling a month', async () => {
  const call = await shop.signedIn();
  const { id, bills, change } = await bill(call);
  await change({ amountCents: 15_000, applyToPending: true });
  expect((await bills()).map(({ amountCents }) => amountCents)).toEqual(Array(7).fill(15_000));

  // Going from weekly to monthly changes the form of the keys from days to months. A leftover
  // weekly key such as "2026-01-12" would also count as the bill of "2026-01".
  const monthly = { frequency: 'monthly', dayOfMonth: 28 };
  const { removedPending, generated } = await change({ ...monthly, applyToPending: true });
  expect(removedPending).toBe(7);
  const months = (await bills()).map(({ dueDate }) => dueDate.slice(0, 7));
  // As many different months as created bills means that no month has two.
  expect(new Set(months).size).toBe(generated);
  // The open bills stay, and their months don't get a second bill.
  expect(await change({ dayOfMonth: 20, applyToPending: false })).toMatchObject({ generated: 0 });
  expect(await bills()).toHaveLength(generated);

  // With `keepPending=true`, the bills outlive their recurrence and can still be found by its id.
  expect((await call(`DELETE /finance/recurrences/${id}?keepPending=true`)).status).toBe(200);
  expect(await bills()).toHaveLength(generated);
});

// Monday, January 5 and Tuesday, January 6 are in the same week, so the Tuesday counts as billed
// already. The limit allows one more bill, for a week that had none before.
test('a weekly bill that moves to another weekday is not owed twice in any week', async () => {
  const call = await shop.signedIn();
  const { bills, change } = await bill(call);
  const before = (await bills()).length;
  await change({ startDate: addDays(today, 1), applyToPending: false });
  expect((await bills()).length - before).toBeLessThanOrEqual(1);
});

// Day 40 is February 14, and a week later is beyond the 45 days, so there is one bill at first.
// The new start on day 5 has to reach back before the day from which bills were created until now.
test('a start that is corrected to an earlier day brings the bills of the days between', async () => {
  const call = await shop.signedIn();
  const { bills, change } = await bill(call, { startDate: addDays(today, 40) });
  expect(await bills()).toHaveLength(1);
  await change({ startDate: addDays(today, 5), applyToPending: true });
  expect((await bills())[0]?.dueDate).toBe(addDays(today, 5));
});

// The monthly schedule has bills on January 5 and February 5. An end on day 30, which is February
// 4, removes the second one, so 1 is left.
test.each([
  { saved: 'without a change', sent: {}, changes: {}, left: 2 },
  {
    saved: 'with a new name',
    sent: { description: 'Luz' },
    changes: { description: 'Luz' },
    left: 2,
  },
  { saved: 'with an end', sent: { endDate: addDays(today, 30) }, changes: {}, left: 1 },
  {
    saved: 'for another day',
    sent: { dayOfMonth: 12 },
    changes: { dueDate: '2026-01-12' },
    left: 2,
  },
])(
  'saved $saved, it leaves alone what somebody has entered in its open bill',
  async ({ sent, changes, left }) => {
    const call = await shop.signedIn();
    const { bills, change } = await bill(call, { frequency: 'monthly' });
    const [first] = await bills();
    const entered = { amountCents: 13_579, notes: 'Boleto 42' };
    await call(`PATCH /finance/entries/${first?.id}`, entered);
    await change({ ...sent, applyToPending: true });
    const after = await bills();
    expect(after).toHaveLength(left);
    // The same id shows that the bill was updated in place and not replaced. Only the field that
    // was sent may change, so the amount and notes entered by hand stay.
    expect(after[0]).toMatchObject({ id: first?.id, ...entered, ...changes });
  },
);

test('no open bill is left behind the end, whatever schedule it came from', async () => {
  const { bills, change } = await bill(await shop.signedIn());
  // Leaves the weekly bills in place although the schedule is now monthly. The end on day 41 must
  // then remove the weekly bill of day 42, which the monthly schedule doesn't know, and day 35
  // becomes the last.
  await change({ frequency: 'monthly', applyToPending: false });
  await change({ endDate: addDays(today, 41), applyToPending: true });
  expect((await bills()).at(-1)?.dueDate).toBe(addDays(today, 35));
});

test('the next bill is one that will come', async () => {
  const call = await shop.signedIn();
  const { id, bills, change } = await bill(call, { frequency: 'monthly' });
  const read = async () =>
    (await call<Recurrence[]>('GET /finance/recurrences')).body.find((each) => each.id === id);
  const [first] = await bills();
  expect(await read()).toMatchObject({ nextDueDate: today });
  await call(`POST /finance/entries/${first?.id}/pay`, {});
  expect(await read()).toMatchObject({ nextDueDate: '2026-02-05', ended: false });
  // The end on January 14 comes before the next bill on February 5. With January already paid,
  // nothing is left to come.
  await change({ endDate: addDays(today, 9), applyToPending: true });
  expect(await read()).toMatchObject({ nextDueDate: null, ended: true });
});

test('a recurrence goes on without the account and the category that were deleted', async () => {
  const call = await shop.signedIn();
  const added = async (address: string, body: object) =>
    (await call<{ id: string }>(`POST ${address}`, body)).body.id;
  const accountId = await added('/finance/accounts', { name: 'Banco novo' });
  const categoryId = await added('/finance/categories', { name: 'Seguros', type: 'expense' });
  // Day 60 is beyond the 45 days, so no bill exists yet and the links to be cleared are those of
  // the recurrence itself.
  const { id } = await bill(call, { startDate: addDays(today, 60), accountId, categoryId });
  expect((await call(`DELETE /finance/accounts/${accountId}`)).status).toBe(204);
  expect((await call(`DELETE /finance/categories/${categoryId}`)).status).toBe(204);
  const { body } = await call<Recurrence[]>('GET /finance/recurrences');
  expect(body.find((each) => each.id === id)).toMatchObject({ accountId: null, categoryId: null });
});

test('what becomes income keeps no category of expenses, and neither do its bills', async () => {
  const call = await shop.signedIn();
  const rent = { name: 'Aluguel da sala', type: 'expense' };
  const { id: categoryId } = (await call<{ id: string }>('POST /finance/categories', rent)).body;
  const { bills, change } = await bill(call, { categoryId });
  expect((await bills())[0]).toMatchObject({ type: 'expense', categoryId });
  // The category is of type `expense`, so it can't stay on a bill that turns into income.
  await change({ type: 'income', applyToPending: true });
  expect((await bills())[0]).toMatchObject({ type: 'income', categoryId: null });
});

/** This has to be the last test, since it moves the clock forward. */
test('a schedule that is changed in June invents no bills of the past', async () => {
  // `bill` keeps using the `call` it was given. This wrapper passes requests on to the latest
  // session, so `bills` and `change` still work after each new sign-in.
  let device = await shop.signedIn();
  const call: Device = (address, body) => device(address, body);
  const insurance = await bill(call, { frequency: 'yearly', startDate: '2026-01-10' });
  const ended = { frequency: 'monthly', startDate: '2026-01-10', endDate: '2026-02-28' };
  const course = await bill(call, ended);
  const rent = await bill(call, { frequency: 'monthly', startDate: '2026-05-25' });
  // Bills are created at three moments, as in a shop that is used now and then. On June 20, the 45
  // days reach to August 4, so July's bills are due within them but August 10 is not.
  for (const day of ['2026-02-10', '2026-05-10', '2026-06-20']) {
    vi.setSystemTime(`${day}T12:00:00-03:00`);
    device = await shop.signedIn();
    await generate(call);
  }

  const daysAfter = async ({ bills, change }: typeof rent, terms: object) => {
    await change({ ...terms, applyToPending: true });
    return (await bills()).map(({ dueDate }) => dueDate);
  };
  // Becoming monthly on June 20 adds July 10, but not the 10th of February to June, which have all
  // passed. The ended course behaves the same way once its end is removed.
  expect(await daysAfter(insurance, { frequency: 'monthly' })).toEqual([
    '2026-01-10',
    '2026-07-10',
  ]);
  expect(await daysAfter(course, { endDate: null })).toEqual([
    '2026-01-10',
    '2026-02-10',
    '2026-07-10',
  ]);
  // The bill of June is still owed, although its new due day has passed.
  expect(await daysAfter(rent, { dayOfMonth: 15 })).toEqual([
    '2026-05-25',
    '2026-06-15',
    '2026-07-15',
  ]);
});
