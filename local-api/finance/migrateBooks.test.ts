import type { AccountOverview, Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { Collection } from '../database/collection.ts';
import { testShop } from '../testing/testShop.ts';
import { entries, plainEntry } from './entries.ts';
import { migrateBooks } from './migrateBooks.ts';
import { moneyRoutes } from './moneyRoutes.ts';
import { takings } from './takings.ts';

const shop = testShop();
const olderRoutes = new Collection<{ id: string }>('finance_routes');

test('an older database opens with the same money in each account', async () => {
  const { db } = shop.api;
  const owner = await shop.newShop();
  const { id, items } = (
    await owner<Order>('POST /orders', {
      items: [{ name: 'Boné', quantity: 2, unitPriceCents: 100_00 }],
      payments: [{ method: 'pix', methodId: 'pix', amountCents: 200_00 }],
    })
  ).body;
  const balances = async () => {
    const { accounts, unassigned } = (
      await owner<AccountOverview>('GET /finance/accounts?includeArchived=true')
    ).body;
    return [unassigned.amountCents, ...accounts.map(({ balanceCents }) => balanceCents)];
  };
  const returned = [{ orderItemId: items[0]?.id, quantity: 1 }];
  await owner(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });
  await owner(`POST /orders/${id}/cancel`, { refundPayments: true });
  expect(await balances()).toEqual([100_00, -100_00]);

  // Restores the older form: the whole payment was reversed, and the part that the store kept was booked as income.
  const back = takings.get(db, `sale:${id}:0:back`) ?? expect.fail();
  takings.put(db, { ...back, amountCents: -200_00, netCents: -200_00 });
  const { companyId, landsOn } = back;
  entries.put(db, {
    ...plainEntry,
    id: 'kept',
    companyId,
    type: 'income',
    description: 'Estorno',
    amountCents: 100_00,
    status: 'paid',
    dueDate: landsOn,
    paidOn: landsOn,
    origin: 'order',
    orderId: id,
    createdAt: back.paidAt,
  });
  for (const { given, ...route } of moneyRoutes.find(db, { companyId })) {
    const spans = given.map((accountId) => ({ from: null, accountId }));
    olderRoutes.put(db, { ...route, ...{ spans, before: null } });
    moneyRoutes.remove(db, route.id);
  }

  migrateBooks(db);
  expect(await balances()).toEqual([100_00, -100_00]);
  expect(takings.get(db, back.id)).toEqual(back);
  expect(entries.get(db, 'kept')).toBeUndefined();
});

test('an account that had its turn again is the one in which money lands', () => {
  const { db } = shop.api;
  const spans = ['a', 'b', 'a'].map((accountId) => ({ from: null, accountId }));
  const route = { companyId: 'x', route: 'pix', spans, before: null };
  olderRoutes.put(db, { id: 'x/pix', ...route });
  migrateBooks(db);
  expect(moneyRoutes.get(db, 'x/pix')?.given).toEqual(['b', 'a']);
});
