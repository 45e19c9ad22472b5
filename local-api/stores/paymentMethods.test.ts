import { randomUUID } from 'node:crypto';
import type { Company, FinanceAccount, Order, PaymentMethod } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';
import { knownMethods } from './paymentMethods.ts';
import { stores } from './stores.ts';

const shop = testShop();

test('a removed method keeps its account and its name, also for sales that come late', async () => {
  const call = await shop.signedIn();
  const { id, settings } = (await call<Company>('GET /company')).body;
  const { methods, online } = settings.payment;
  const { accounts } = (await call<{ accounts: FinanceAccount[] }>('GET /finance/accounts')).body;
  const [drawer] = accounts;

  const terminal = { id: 'terminal', type: 'debit_card', label: 'Maquininha azul' };
  const lost = { ...terminal, id: 'lost', accountId: randomUUID() };
  const save = async (sent: object[]) =>
    (await call<Company>('PATCH /company/settings/payment', { methods: sent })).body.settings;
  const saved = await save([...methods, { ...terminal, accountId: drawer?.id }, lost]);
  expect(saved.payment.methods.slice(-2)).toMatchObject([
    { id: 'terminal', accountId: drawer?.id },
    { id: 'lost', accountId: null },
  ]);
  expect(saved.payment.online).toEqual(online);

  const after = await save(methods);
  expect(after.payment.methods).toEqual(methods);
  const store = stores.get(shop.api.db, id);
  const known: PaymentMethod[] = store ? knownMethods(store) : [];
  expect(known).toContainEqual(expect.objectContaining({ accountId: drawer?.id }));

  const sale = {
    items: [{ name: 'Ajuste', quantity: 1, unitPriceCents: 30_00 }],
    payments: [{ method: 'debit_card', methodId: 'terminal', amountCents: 30_00 }],
  };
  const { payments } = (await call<Order>('POST /orders', sale)).body;
  expect(payments).toMatchObject([{ label: 'Maquininha azul', amountCents: 30_00 }]);

  // Saves the account's list of payment methods again, without the removed method. Its earlier payment must stay in the
  // account.
  const held = async () =>
    (await call<{ accounts: FinanceAccount[] }>('GET /finance/accounts')).body.accounts[0]
      ?.balanceCents ?? 0;
  const before = await held();
  const methodIds = methods.flatMap((each) => (each.accountId === drawer?.id ? each.id : []));
  const route = (ids: string[]) =>
    call(`PUT /finance/accounts/${drawer?.id}/routing`, { methodIds: ids });
  await route(methodIds);
  expect(await held()).toBe(before);

  // The removed method "lost" has no account. Its payments can still be assigned to one.
  await call('POST /orders', { ...sale, payments: [{ ...sale.payments[0], methodId: 'lost' }] });
  expect(await held()).toBe(before);
  await route([...methodIds, 'lost']);
  await route(methodIds);
  expect(await held()).toBe(before + 30_00);
});
