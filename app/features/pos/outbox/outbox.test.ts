// @vitest-environment happy-dom
import { set } from 'idb-keyval';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { FakeServer, openPageOf, storeId } from '../testing/counter.ts';
import { deviceDatabase } from '../testing/fakeDeviceDatabase.ts';
import {
  concludeSavedSale,
  findUnseenSale,
  runWithChargeLock,
  saveChargingSale,
  withdrawSale,
} from './chargingSales.ts';
import { syncOutbox } from './syncOutbox.ts';
import { isWaiting, type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

vi.mock('idb-keyval', () => import('../testing/fakeDeviceDatabase.ts'));

let server: FakeServer;
beforeEach(async () => {
  await deviceDatabase.reset();
  openPageOf();
  server = new FakeServer();
  vi.stubGlobal('fetch', server.fetch);
});

const sale = (clientRequestId: string, companyId = storeId): OfflineSale => ({
  kind: 'Venda',
  clientRequestId,
  companyId,
  input: { clientRequestId, items: [] },
  totalCents: 100_00,
  itemsCount: 1,
  createdAt: '2024-03-05T12:00:00.000Z',
  changeCents: 0,
  customerName: null,
  customerPhone: null,
  lines: [],
  payments: [],
  conditionalDueAt: null,
  state: 'charging',
});

async function queue(...ids: string[]) {
  for (const id of ids) {
    await saveChargingSale(sale(id));
    await concludeSavedSale(id, 'waiting');
  }
}
async function waiting() {
  const sales = await useOutboxStore.getState().load();
  return sales
    .filter(isWaiting)
    .map(({ clientRequestId, lastError }) =>
      lastError ? `${clientRequestId}: ${lastError}` : clientRequestId,
    );
}

test('a sale whose page is gone is told first, and then sent', async () => {
  await saveChargingSale(sale('a'));
  expect(await syncOutbox()).toMatchObject({ sent: 0, failed: 0 });
  expect(await findUnseenSale()).toMatchObject({ clientRequestId: 'a' });
  await concludeSavedSale('a', 'waiting');
  expect(await findUnseenSale()).toBeUndefined();
  expect(await syncOutbox()).toMatchObject({ sent: 1, failed: 0 });
});

test('a page that still waits for the answer tells of it itself', async () => {
  await saveChargingSale(sale('a'));
  // Pages opened over plain HTTP have no locks, but still know which sales they are charging themselves.
  await runWithChargeLock('a', async () => expect(await findUnseenSale()).toBeUndefined());
  expect(await findUnseenSale()).toMatchObject({ clientRequestId: 'a' });
  const query = async () => ({ held: [{ name: 'a' }] });
  vi.stubGlobal('navigator', Object.create(navigator, { locks: { value: { query } } }));
  onTestFinished(() => void vi.unstubAllGlobals());
  expect(await findUnseenSale()).toBeUndefined();
});

test('a refused sale is gone, unless another page has confirmed it', async () => {
  await saveChargingSale(sale('refused'));
  expect(await withdrawSale('refused')).toBe(true);
  await saveChargingSale(sale('confirmed'));
  await concludeSavedSale('confirmed', 'waiting');
  expect(await withdrawSale('confirmed')).toBe(false);
  expect(await waiting()).toEqual(['confirmed']);
});

test('a sale that an older version has queued is sent', async () => {
  const { state: _, ...older } = sale('queued');
  const untold = { ...older, clientRequestId: 'untold', isOpen: true };
  const booked = { ...older, clientRequestId: 'booked', isOpen: false, isSent: true };
  await set('tv.outbox', [older, untold, booked]);
  expect(await waiting()).toEqual(['queued']);
  expect(await findUnseenSale()).toMatchObject({ clientRequestId: 'untold' });
  expect(await syncOutbox()).toMatchObject({ sent: 1, failed: 0 });
});

test('sales queued together, while an answer is written back, all stay', async () => {
  await queue('a');
  const syncing = syncOutbox();
  await vi.waitFor(() => expect(server.booked.size).toBe(1));
  await Promise.all([syncing, queue('b'), queue('c'), queue('d')]);
  expect(await waiting()).toEqual(['b', 'c', 'd']);
});

test('what the server refuses stays, with the reason', async () => {
  await queue('good', 'bad');
  server.refusals.set('bad', 'Produto sem estoque.');
  expect(await syncOutbox()).toMatchObject({ sent: 1, failed: 1 });
  expect(await waiting()).toEqual(['bad: Produto sem estoque.']);
});

test('250 sales go out in hundreds, and one that cannot be read holds back none of the others', async () => {
  const ids = Array.from({ length: 250 }, (_, index) => `sale-${index}`);
  await queue(...ids);
  server.unreadable.add('sale-120');
  expect(await syncOutbox()).toMatchObject({ sent: 249, failed: 1 });
  expect(await waiting()).toEqual(['sale-120: Inválido.']);
  expect([...server.booked.keys()]).toEqual(ids.filter((id) => id !== 'sale-120'));
  expect(Math.max(...server.calls.map((call) => call.ids.length))).toBe(100);
  // The last 30 sent sales are kept, to recognise their carts if a power cut restores one. The refused sale stays too.
  expect(useOutboxStore.getState().items).toHaveLength(31);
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
  expect(await syncOutbox()).toMatchObject({ sent: 0, failed: 0 });
  expect(await waiting()).toEqual(['a', 'b']);
  expect(await syncOutbox()).toMatchObject({ sent: 2, failed: 0 });
  expect(await waiting()).toEqual([]);
  expect([...server.booked.keys()]).toEqual(['a', 'b']);
});

test('a fault of the program is told, and the sale waits on', async () => {
  await queue('a');
  vi.spyOn(api, 'post').mockImplementationOnce(() => {
    throw new TypeError('AbortSignal.any is not a function');
  });
  await expect(syncOutbox()).rejects.toThrow(TypeError);
  expect(await waiting()).toEqual(['a']);
});

test('sales go only into the store they were made in', async () => {
  for (const each of [sale('ours'), sale('theirs', 'other')]) {
    await saveChargingSale(each);
    await concludeSavedSale(each.clientRequestId, 'waiting');
  }
  server.openStore = 'other';
  expect(await syncOutbox()).toMatchObject({ sent: 0, failed: 0 });
  expect(server.calls).toEqual([]);
  expect(await waiting()).toEqual(['ours']);
  openPageOf('other');
  expect(await syncOutbox()).toMatchObject({ sent: 1, failed: 0 });
  expect(await waiting()).toEqual([]);
});

test('two syncs at once send one request', async () => {
  await queue('a');
  expect(await Promise.all([syncOutbox(), syncOutbox()])).toMatchObject([
    { sent: 1, failed: 0 },
    { sent: 0, failed: 0 },
  ]);
  expect(server.calls).toHaveLength(1);
});
