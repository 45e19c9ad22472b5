import type { ProductCategory } from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Collection, Stored } from '../database/collection.ts';
import { addTimeForRecord } from '../database/timeLimit.ts';
import { orders } from '../orders/orders.ts';
import { categories } from '../products/categories.ts';
import { stores } from '../stores/stores.ts';
import { offline, register, sale, stockOf, sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { inLimitedTransaction } from './inLimitedTransaction.ts';
import { Outbox } from './outbox.ts';

const shop = testShop();
const refusal =
  'Isto é demais para uma vez só, e nada foi salvo. Divida em partes menores e tente de novo.';

/** Time in milliseconds by which the tests move the clock and the processor time forward. */
const addedMs = { clock: 0, processor: 0 };

/** Lets the server believe that it has computed for this time. */
function compute(ms: number) {
  addedMs.clock += ms;
  addedMs.processor += ms;
}

beforeEach(() => {
  const clock = performance.now.bind(performance);
  const usage = process.cpuUsage.bind(process);
  vi.spyOn(performance, 'now').mockImplementation(() => clock() + addedMs.clock);
  vi.spyOn(process, 'cpuUsage').mockImplementation(() => {
    const { user, system } = usage();
    return { user: user + addedMs.processor * 1000, system };
  });
});
afterEach(() => void vi.restoreAllMocks());

/** Signs in the owner on a device in this network. */
const ownerFrom = (ip: string, headers = {}) =>
  shop.signedIn(undefined, { 'x-forwarded-for': ip, ...headers });

/** Makes the server compute for `ms` milliseconds when it saves the next record of the collection. */
function slowDown<Row extends Stored>(records: Pick<Collection<Row>, 'put'>, ms: number) {
  const put = records.put.bind(records);
  return vi.spyOn(records, 'put').mockImplementationOnce((db, row) => {
    compute(ms);
    return put(db, row);
  });
}

async function categoryNames(call: Device): Promise<string[]> {
  return (await call<ProductCategory[]>('GET /categories')).body.map(({ name }) => name);
}

test('a request that computes for too long saves nothing, and is not computed again for a retry', async () => {
  const call = await ownerFrom('10.0.0.1', { 'idempotency-key': 'slow' });
  const written = slowDown(categories, 10_001);
  for (const _attempt of ['first', 'retry']) {
    const { status, body } = await call('POST /categories', { name: 'Lenta' });
    expect({ status, message: body.error.message }).toEqual({ status: 422, message: refusal });
  }
  expect(written).toHaveBeenCalledOnce();
  expect(await categoryNames(await ownerFrom('10.0.0.2'))).not.toContain('Lenta');
});

test('work that users cannot divide gets 2 ms more for each record', async () => {
  const client = { ip: '10.0.4.1', type: 'web', userAgent: '', device: undefined } as const;
  const signal = new AbortController().signal;
  const change = (records: number, ms: number) =>
    inLimitedTransaction({ db: shop.api.db, client, signal, outbox: new Outbox() }, () => {
      for (let record = 0; record < records; record++) addTimeForRecord(`${record}`);
      // A record counts only once, even if the request changes it several times.
      addTimeForRecord('0');
      compute(ms);
    });
  await expect(change(3_000, 15_900)).resolves.toBeUndefined();
  // By then, the network has rested, so its next request gets the full limit at once.
  addedMs.clock += 300_000;
  await expect(change(3_000, 16_001)).rejects.toThrow(refusal);
});

test('nothing is saved either if the code has caught the error of the time limit', async () => {
  const { db } = shop.api;
  const [before] = categories.all(db);
  const id = before?.id ?? '';
  const client = { ip: '10.0.1.1', type: 'web', userAgent: '', device: undefined } as const;
  const caller = { db, client, signal: new AbortController().signal, outbox: new Outbox() };
  const rename = () => {
    categories.change(db, id, { name: 'Metade' });
    compute(10_001);
    expect(() => categories.get(db, id)).toThrow();
  };
  await expect(inLimitedTransaction(caller, rename)).rejects.toThrow(refusal);
  expect(categories.get(db, id)).toEqual(before);
});

test('of several offline sales, only the one that takes too long stays on the device', async () => {
  const call = await ownerFrom('10.0.2.1');
  const cap = await register(call);
  const [slow, quick] = [sale(cap, 50_00, offline), sale(cap, 50_00, offline)];
  slowDown(orders, 10_001);
  expect(await sync(call, slow, quick)).toEqual([
    { clientRequestId: slow.clientRequestId, ok: false, error: refusal },
    { clientRequestId: quick.clientRequestId, ok: true },
  ]);
  expect(await stockOf(call, cap)).toBe(9);
});

test('the long requests of a network that has computed for long wait, but nobody else does', async () => {
  const busy = '10.0.3.1';
  const call = await ownerFrom(busy);
  const other = await ownerFrom('10.0.3.2');
  slowDown(categories, 60_000);
  expect((await call('POST /categories', { name: 'Lenta' })).status).toBe(422);

  const account = { name: 'Bia', email: 'bia@loja.example', password: 'senha-comprida' };
  const signUp = (signal: AbortSignal | null = null) =>
    fetch(`${shop.api.url}/api/auth/signup`, {
      method: 'POST',
      headers: { 'x-requested-with': 'fetch', 'x-forwarded-for': busy, 'idempotency-key': 'bia' },
      body: JSON.stringify({ ...account, storeName: 'Loja da Bia', acceptTerms: true }),
      signal,
    });
  const long = slowDown(stores, 300);
  const device = new AbortController();
  const waiting = signUp(device.signal).catch(() => 'gave up');
  await vi.waitFor(() => expect(long).toHaveBeenCalled());
  expect((await other('POST /categories', { name: 'Vizinha' })).status).toBe(200);
  expect(await categoryNames(call)).toContain('Vizinha');
  device.abort();
  expect(await waiting).toBe('gave up');

  // The retry doesn't wait for the first attempt.
  addedMs.clock += 300_000;
  expect((await signUp()).status).toBe(200);
});
