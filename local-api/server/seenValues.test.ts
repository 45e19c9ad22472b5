import {
  type Company,
  type Customer,
  type EntryCreateResult,
  idempotencyKeyHeader,
  seenHeader,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

/** Creates a customer who owes R$ 150,00. */
async function begin() {
  const colleague = await shop.signedIn();
  const ana = { name: 'Ana Melo', city: 'Natal' };
  const { id } = (await colleague<Customer>('POST /customers', ana)).body;
  await colleague(`POST /customers/${id}/account`, { type: 'charge', amountCents: 150_00 });
  return { colleague, path: `/customers/${id}` };
}

const payment = { type: 'payment', amountCents: 50_00, paymentMethod: 'cash' };
const pay = { address: 'POST /account', body: payment };
const edit = (body: object) => ({ address: 'PATCH ', body });
const saw = { balanceCents: -150_00, document: null };

test.each([
  { meanwhile: 'another field was changed', act: edit({ city: 'Recife' }), press: pay },
  {
    meanwhile: 'the same payment was booked',
    act: pay,
    press: pay,
    refusal: 'Algo mudou em “Ana Melo”, e nada foi feito. Confira e, se ainda for o caso, repita.',
  },
  {
    meanwhile: 'the same text was saved',
    seen: { city: 'Natal' },
    act: edit({ city: 'Recife' }),
    press: edit({ city: 'Recife' }),
  },
  {
    meanwhile: 'a payment was booked, and the endpoint has more to say',
    act: pay,
    press: { address: 'DELETE ' },
    refusal: 'Zere o saldo antes de excluir o cadastro.',
  },
])('a write after $meanwhile', async ({ seen = saw, act, press, refusal }) => {
  const { colleague, path } = await begin();
  const at = (address: string) => address.replace(/ \/?/, (gap) => ` ${path}${gap.trim()}`);
  await colleague(at(act.address), act.body);
  const values = { [path]: seen };
  const header = encodeURIComponent(JSON.stringify(values));
  const { body } =
    'body' in press
      ? await colleague(at(press.address), { ...press.body, seen: values })
      : await (await shop.signedIn(undefined, { [seenHeader]: header }))(at(press.address));
  expect(body?.error?.message).toBe(refusal);
});

test('a refused payment can be repeated with the current values, and a carried out one is not refused', async () => {
  const { colleague, path } = await begin();
  await colleague(`POST ${path}/account`, payment);
  const refused = await colleague(`POST ${path}/account`, { ...payment, seen: { [path]: saw } });
  expect(refused).toMatchObject({ status: 409, body: { error: { code: 'CHANGED_MEANWHILE' } } });
  const seen = { [path]: { balanceCents: -100_00, document: null } };
  expect(refused.body.error.details).toEqual({ seen });

  // The second request repeats the first one, whose answer was lost.
  const user = await shop.signedIn(undefined, { [idempotencyKeyHeader]: 'pay' });
  const first = await user(`POST ${path}/account`, { ...payment, seen });
  expect(first.status).toBe(200);
  expect(await user(`POST ${path}/account`, { ...payment, seen })).toEqual(first);
  expect((await colleague<Customer>(`GET ${path}`)).body.balanceCents).toBe(-50_00);
});

test('values are compared by meaning, and only with what the user may see', async () => {
  const { colleague, path } = await begin();
  const receive = (seen: object) => colleague(`POST ${path}/account`, { ...payment, seen });
  const { settings } = (await colleague<Company>('GET /company')).body;
  const reversed = Object.fromEntries(Object.entries(settings.receipt).reverse());
  const same = { '/company': { 'settings.receipt': { ...reversed, unknown: null } } };
  expect((await receive(same)).status).toBe(200);

  const stranger = await shop.newShop();
  const { id } = (await stranger<Customer>('POST /customers', { name: 'Eva' })).body;
  const { error } = (await receive({ [`/customers/${id}`]: { name: 'Eva' } })).body;
  expect(error.message).toMatch(/^Os dados mudaram enquanto isso/);
  expect(error.details).toEqual({ seen: { [`/customers/${id}`]: { name: null } } });
});

test('no write makes the server read much, since all other requests wait meanwhile', async () => {
  const { colleague, path } = await begin();
  const bill = { type: 'expense', description: 'Luz', amountCents: 9_00, dueDate: '2026-08-10' };
  const { entries } = (await colleague<EntryCreateResult>('POST /finance/entries', bill)).body;
  const each = (count: number, entryAt: (index: number) => [string, unknown]) =>
    Object.fromEntries(Array.from({ length: count }, (_, index) => entryAt(index)));
  const bills = (count: number) =>
    each(count, (index) => [`/finance/entries/${entries[0]?.id}?${index}`, {}]);
  const values = (count: number) => ({
    [path]: each(count, (index) => [`document.${index}`, null]),
  });

  for (const { what, seen, status } of [
    { what: 'as many bills as can be selected', seen: bills(200), status: 200 },
    { what: 'more records', seen: bills(201), status: 400 },
    { what: 'one record twice', seen: { [path]: {}, [`${path}?again`]: {} }, status: 400 },
    { what: 'records of two endpoints', seen: { [path]: {}, '/company': {} }, status: 400 },
    { what: 'the values of the largest sale', seen: values(500), status: 200 },
    { what: 'more values', seen: values(501), status: 400 },
    { what: 'a long name', seen: { [path]: { ['a.'.repeat(101)]: null } }, status: 400 },
    { what: 'a report', seen: { '/reports/sales': {} }, status: 400 },
    { what: 'no path', seen: { '//': {} }, status: 400 },
  ]) {
    const answer = await colleague(`POST ${path}/account`, { ...payment, seen });
    expect(answer.status, what).toBe(status);
  }
});
