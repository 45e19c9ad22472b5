import {
  type Customer,
  type CustomerBirthday,
  defaultTimeZone,
  type PagedList,
  type SessionRecord,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { members } from '../accounts/members.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();

test.each([
  { q: 'celia', found: ['Célia Barros'] },
  { q: 'leal joao', found: ['João Pedro Leal'] },
  { q: '(11) 98000-0000', found: ['Ana Beatriz Lopes'] },
  { q: 'bruna2@', found: [] },
  { q: 'antonio1@cliente', found: ['Antônio Meireles'] },
])('"$q" finds $found', async ({ q, found }) => {
  const call = await shop.signedIn();
  const { body } = await call<PagedList<Customer>>(`GET /customers?q=${encodeURIComponent(q)}`);
  expect(body.items.map(({ name }) => name)).toEqual(found);
});

test('a company is found by its CNPJ, whose letters are kept', async () => {
  const call = await shop.signedIn();
  const { id } = await newCustomer(call, { name: 'Bazar', document: '12.abc.345/01de-35' });
  for (const q of ['12.ABC.345/01DE-35', '12abc345']) {
    const { body } = await call<PagedList<Customer>>(`GET /customers?q=${encodeURIComponent(q)}`);
    expect(body.items).toMatchObject([{ id, document: '12ABC34501DE35' }]);
  }
});

const newCustomer = async (call: Device, fields: object) =>
  (await call<Customer>('POST /customers', { name: 'Rosa Lima', ...fields })).body;

test('a phone belongs to one customer, however it is written', async () => {
  const call = await shop.signedIn();
  const rosa = await newCustomer(call, { phone: '(11) 97777-0001', document: '529.982.247-25' });
  expect(rosa).toMatchObject({ phone: '5511977770001', document: '52998224725' });
  for (const phone of ['11977770001', '(11) 7777-0001']) {
    const taken = await call('POST /customers', { name: 'Outra', phone });
    expect(taken.body.error).toMatchObject({
      code: 'CONFLICT',
      message: 'Este telefone já é de Rosa Lima.',
      details: { existingId: rosa.id, existingName: 'Rosa Lima' },
    });
  }
  const kept = await call<Customer>(`PATCH /customers/${rosa.id}`, { phone: '11977770001' });
  expect(kept.body).toEqual(rosa);

  // A landline and a mobile number that differ only by the 9 belong to different people.
  const sol = await newCustomer(call, { phone: '(11) 93333-4444' });
  const lua = await newCustomer(call, { phone: '(11) 3333-4444' });
  expect([sol.phone, lua.phone]).toEqual(['5511933334444', '551133334444']);

  const abroad = await call('POST /customers', { name: 'Inês', phone: '+351 912 345 678' });
  expect(abroad.body.error.details?.fields).toEqual({
    phone: 'Só telefones do Brasil. Anote este nas observações.',
  });

  await call(`DELETE /customers/${rosa.id}`);
  expect((await call(`GET /customers/${rosa.id}`)).status).toBe(404);
  expect((await newCustomer(call, { phone: '11977770001' })).id).not.toBe(rosa.id);
});

test('only who may sell on credit changes who may buy on credit', async () => {
  const owner = await shop.signedIn();
  const rosa = await newCustomer(owner, { creditLimitCents: 100_00 });
  const clerk = await shop.signedIn('caio@loja.example');
  const { user } = (await clerk<SessionRecord>('GET /auth/me')).body;
  const [member] = members.find(shop.api.db, { userId: user.id });
  members.change(shop.api.db, member?.id ?? '', {
    role: 'custom',
    permissions: ['customers.manage'],
  });
  const change = { name: 'Rosa Maria Lima', creditLimitCents: null, allowCredit: false };
  const { body } = await clerk<Customer>(`PATCH /customers/${rosa.id}`, change);
  expect(body).toEqual({ ...rosa, name: 'Rosa Maria Lima' });
  const entry = { type: 'payment', amountCents: 1_00 };
  expect((await clerk(`POST /customers/${rosa.id}/account`, entry)).status).toBe(403);
});

test('contacts can be sent again, and are known by their phone or their e-mail', async () => {
  const call = await shop.signedIn();
  const contacts = [
    { name: 'Zulmira', phone: '+55 11 97777-0002' },
    { name: 'Zulmira', phone: '11977770003' },
    { name: 'Zélia', email: 'Zelia@Cliente.example' },
    { name: 'Zoraide' },
    { name: 'Zoraide' },
  ];
  const send = async () => (await call('POST /customers/import', { contacts })).body;
  expect(await send()).toEqual({ created: 5, skipped: 0 });
  expect(await send()).toEqual({ created: 0, skipped: 5 });
  const withoutNine = [{ name: 'Zulmira', phone: '11 7777-0003' }];
  const repeated = await call('POST /customers/import', { contacts: withoutNine });
  expect(repeated.body).toEqual({ created: 0, skipped: 1 });
  const withNewPhone = { name: 'Zélia', phone: '11977770009', email: 'zelia@cliente.example' };
  const again = await call('POST /customers/import', { contacts: [withNewPhone] });
  expect(again.body).toEqual({ created: 0, skipped: 1 });
});

test.each<{ query: string; isRight: (found: Customer[]) => boolean }>([
  {
    query: 'filter=debtors&sort=balance_asc',
    isRight: (found) => isSorted(found.map(({ balanceCents }) => balanceCents)),
  },
  {
    query: 'filter=with_credit',
    isRight: (found) => found.every(({ balanceCents }) => balanceCents > 0),
  },
  {
    query: 'sort=top_spent',
    isRight: (found) => isSorted(found.map(({ totalSpentCents }) => -totalSpentCents)),
  },
  {
    query: 'sort=last_purchase&pageSize=20',
    isRight: (found) => isSorted(found.map((each) => -Date.parse(each.lastPurchaseAt ?? ''))),
  },
])('$query', async ({ query, isRight }) => {
  const call = await shop.signedIn();
  const { items } = (await call<PagedList<Customer>>(`GET /customers?${query}`)).body;
  expect(items.length).toBeGreaterThan(0);
  expect(isRight(items)).toBe(true);
});

const isSorted = (values: number[]) =>
  values.every((value, index) => index === 0 || (values[index - 1] ?? 0) <= value);

test('birthdays come in the order of their days, with the age where the year is known', async () => {
  const call = await shop.signedIn();
  await newCustomer(call, { name: 'Ana', birthDate: '1990-02-28' });
  await newCustomer(call, { name: 'Bia', birthDate: '1900-02-01' });
  await newCustomer(call, { name: 'Eva', birthDate: '1900-02-29' });
  const { body } = await call<CustomerBirthday[]>('GET /customers/birthdays?month=2');
  const added = body.filter(({ name }) => ['Ana', 'Bia', 'Eva'].includes(name));
  expect(added).toMatchObject([
    { name: 'Bia', birthDay: 1, age: null },
    { name: 'Ana', birthDay: 28, age: Number(todayInZone(defaultTimeZone).slice(0, 4)) - 1990 },
    { name: 'Eva', birthDay: 29, age: null },
  ]);
  expect((await call('GET /customers/birthdays?month=13')).status).toBe(422);
});
