// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { FakeServer, storeId } from '../testing/counter.ts';
import { deviceDatabase } from '../testing/fakeDeviceDatabase.ts';
import { enqueueOfflineSale } from './enqueueOfflineSale.ts';
import { syncOutbox } from './syncOutbox.ts';
import { type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

vi.mock('idb-keyval', () => import('../testing/fakeDeviceDatabase.ts'));

let server: FakeServer;
beforeEach(() => {
  deviceDatabase.reset();
  server = new FakeServer();
  vi.stubGlobal('fetch', server.fetch);
});

const sale = (clientRequestId: string, companyId = storeId): OfflineSale => ({
  clientRequestId,
  companyId,
  input: { clientRequestId, items: [] },
  totalCents: 100_00,
  itemsCount: 1,
  createdAt: '2024-03-05T12:00:00.000Z',
});

async function queue(...ids: string[]) {
  for (const id of ids) await enqueueOfflineSale(sale(id));
}
async function waiting() {
  const sales = await useOutboxStore.getState().load();
  return sales.map(({ clientRequestId, lastError }) =>
    lastError ? `${clientRequestId}: ${lastError}` : clientRequestId,
  );
}

test('a sale that is queued again waits once', async () => {
  await queue('a', 'b', 'a');
  expect(await waiting()).toEqual(['a', 'b']);
});

test('sales queued together, while an answer is written back, all stay', async () => {
  await queue('a');
  const syncing = syncOutbox(storeId);
  await vi.waitFor(() => expect(server.booked.size).toBe(1));
  await Promise.all([syncing, queue('b'), queue('c'), queue('d')]);
  expect(await waiting()).toEqual(['b', 'c', 'd']);
});

test('what the server refuses stays, with the reason', async () => {
  await queue('good', 'bad');
  server.refusals.set('bad', 'Produto sem estoque.');
  expect(await syncOutbox(storeId)).toMatchObject({ sent: 1, failed: 1 });
  expect(await waiting()).toEqual(['bad: Produto sem estoque.']);
});

test('250 sales go out in hundreds, and one that cannot be read holds back none of the others', async () => {
  const ids = Array.from({ length: 250 }, (_, index) => `sale-${index}`);
  await queue(...ids);
  server.unreadable.add('sale-120');
  expect(await syncOutbox(storeId)).toMatchObject({ sent: 249, failed: 1 });
  expect(await waiting()).toEqual(['sale-120: Inválido.']);
  expect([...server.booked.keys()]).toEqual(ids.filter((id) => id !== 'sale-120'));
  expect(Math.max(...server.calls.map((call) => call.ids.length))).toBe(100);
});

test.each([
  { mishap: 'lose' },
  { mishap: 'proxy' },
  { mishap: 'gateway' },
  { mishap: 'blocked' },
  { mishap: 'portal' },
  { mishap: 'gate' },
  { mishap: 'disconnect' },
] as const)('after "$mishap" nothing is lost, and nothing booked twice', async ({ mishap }) => {
  await queue('a', 'b');
  server.mishaps = [mishap];
  expect(await syncOutbox(storeId)).toMatchObject({ sent: 0, failed: 0 });
  expect(await waiting()).toEqual(['a', 'b']);
  expect(await syncOutbox(storeId)).toMatchObject({ sent: 2, failed: 0 });
  expect(await waiting()).toEqual([]);
  expect([...server.booked.keys()]).toEqual(['a', 'b']);
});

test('a deposit that an order was booked without is told once the queue is sent', async () => {
  const [noted, late] = [sale('noted'), sale('late')];
  const payments = [{ method: 'cash', amountCents: 20_00 } as const];
  server.booked.set('noted', { ...noted.input, payments });
  server.booked.set('late', late.input);
  for (const each of [noted, late]) {
    await enqueueOfflineSale({ ...each, input: { ...each.input, payments } });
  }
  expect(await syncOutbox(storeId)).toMatchObject({
    sent: 2,
    failed: 0,
    followUps: [{ orderId: 'late', unnotedCents: 20_00 }],
  });
});

test('what is paid on while a sale is on its way goes there once more', async () => {
  await queue('a');
  const before = sale('a');
  const payments = [{ method: 'cash', amountCents: 20_00 } as const];
  const syncing = syncOutbox(storeId);
  await vi.waitFor(() => expect(server.booked.size).toBe(1));
  const paid = {
    ...before,
    createdAt: '2024-03-05T12:01:00.000Z',
    input: { ...before.input, payments },
  };
  await Promise.all([syncing, enqueueOfflineSale(paid, before)]);
  expect(await waiting()).toEqual(['a']);
  expect(await syncOutbox(storeId)).toMatchObject({
    sent: 1,
    followUps: [{ unnotedCents: 20_00 }],
  });
});

test('a fault of the program is told, and the sale waits on', async () => {
  await queue('a');
  vi.spyOn(api, 'post').mockImplementationOnce(() => {
    throw new TypeError('AbortSignal.any is not a function');
  });
  await expect(syncOutbox(storeId)).rejects.toThrow(TypeError);
  expect(await waiting()).toEqual(['a']);
});

test('sales go only into the store they were made in', async () => {
  await enqueueOfflineSale(sale('ours'));
  await enqueueOfflineSale(sale('theirs', 'other'));
  server.openStore = 'other';
  expect(await syncOutbox(storeId)).toMatchObject({ sent: 0, failed: 0 });
  expect(server.calls).toEqual([]);
  expect(await syncOutbox('other')).toMatchObject({ sent: 1, failed: 0 });
  expect(await waiting()).toEqual(['ours']);
});

test('two syncs at once send one request', async () => {
  await queue('a');
  expect(await Promise.all([syncOutbox(storeId), syncOutbox(storeId)])).toMatchObject([
    { sent: 1, failed: 0 },
    { sent: 0, failed: 0 },
  ]);
  expect(server.calls).toHaveLength(1);
});
