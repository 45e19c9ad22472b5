import type {
  AccountEntryReply,
  Customer,
  CustomerAccountEntry,
  PagedList,
  StatementLinkReply,
} from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { type Device, daysAgo, testShop } from '../testing/testShop.ts';
import { wrongAccounts } from '../testing/wrongAccounts.ts';
import { accountEntries, rewordTypedNotes } from './account.ts';

const shop = testShop();
afterEach(() => expect(wrongAccounts(shop.api.db)).toEqual([]));

async function open(fields: object = {}) {
  const call = await shop.signedIn();
  const { id } = (await call<Customer>('POST /customers', { name: 'Rosa Lima', ...fields })).body;
  const account = `/customers/${id}/account`;
  return {
    call,
    id,
    book: async (entry: object) => {
      const { body } = await call<AccountEntryReply>(`POST ${account}`, entry);
      return body.customer?.balanceCents ?? body.error.message;
    },
    entries: async () => (await call<PagedList<CustomerAccountEntry>>(`GET ${account}`)).body.items,
  };
}

test('debts, payments and corrections add up, newest first', async () => {
  const { call, id, book, entries } = await open({ creditLimitCents: 100_00 });
  expect(await book({ type: 'charge', amountCents: 80_00, note: 'Caderneta' })).toBe(-80_00);
  expect(await book({ type: 'charge', amountCents: 20_01 })).toBe(
    'Passa do limite de fiado de Rosa Lima. Disponível: R$ 20,00.',
  );
  expect(await book({ type: 'payment', amountCents: 90_00, paymentMethod: 'pix' })).toBe(10_00);
  // A correction isn't a purchase, so the credit limit doesn't apply.
  const debit = { type: 'adjustment', direction: 'debit', amountCents: 200_00 };
  expect(await book(debit)).toBe(-190_00);
  expect(await book({ type: 'payment' })).toBe('Informe um valor');
  expect(await entries()).toMatchObject([
    { type: 'adjustment', deltaCents: -200_00, balanceAfterCents: -190_00, paymentMethod: null },
    { type: 'payment', deltaCents: 90_00, paymentMethod: 'pix', userName: 'Helena Prado' },
    { type: 'charge', deltaCents: -80_00, note: 'Caderneta' },
  ]);
  expect((await call(`DELETE /customers/${id}`)).body.error.message).toBe(
    'Zere o saldo antes de excluir o cadastro.',
  );
});

test('an entry is reversed once, and its reversal never', async () => {
  const { call, id, book, entries } = await open();
  await book({ type: 'charge', amountCents: 30_00 });
  const cancel = async (call: Device, entry?: CustomerAccountEntry) =>
    call<AccountEntryReply>(`POST /customers/${id}/account/${entry?.id}/cancel`);
  const [charge] = await entries();
  expect((await cancel(call, charge)).body.customer.balanceCents).toBe(0);
  expect((await cancel(call, charge)).status).toBe(409);
  const [reversal, original] = await entries();
  expect(reversal).toMatchObject({ type: 'adjustment', note: 'Estorno: compra fiado' });
  expect(original?.canceledAt).not.toBeNull();
  expect((await cancel(call, reversal)).status).toBe(409);

  // A user typed this note. It looks like the note of a reversal, but the entry isn't one and can be canceled.
  await book({ type: 'charge', amountCents: 50_00, note: 'Estorno: cobrado a menos' });
  const [typed] = await entries();
  expect((await cancel(call, typed)).body.customer.balanceCents).toBe(0);
});

test('older notes that only look like reversals are reworded', async () => {
  const { call, id, book, entries } = await open();
  await book({ type: 'charge', amountCents: 30_00, note: 'Cobrado a menos' });
  await book({ type: 'charge', amountCents: 10_00 });
  const [wrong, typed] = await entries();
  await call(`POST /customers/${id}/account/${wrong?.id}/cancel`);
  const note = 'Estorno: cobrado a menos';
  accountEntries.change(shop.api.db, typed?.id ?? '', { note, createdAt: daysAgo(1) });

  rewordTypedNotes(shop.api.db);
  expect((await entries()).map((entry) => entry.note)).toEqual([
    'Estorno: compra fiado',
    null,
    'Estorno - cobrado a menos',
  ]);
});

test('a statement keeps its link until a new one is made', async () => {
  const { call, id } = await open({ phone: '11977770009' });
  const link = async (body?: object) =>
    (await call<StatementLinkReply>(`POST /customers/${id}/statement-link`, body)).body.whatsappUrl;
  const first = await link();
  expect(first).toMatch(/^https:\/\/wa\.me\/5511977770009\?text=.*extrato/);
  expect(await link({ regenerate: false })).toBe(first);
  expect(await link({ regenerate: true })).not.toBe(first);
});
