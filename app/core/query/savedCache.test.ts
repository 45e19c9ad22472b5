// @vitest-environment happy-dom
import { permissionKeys } from '@torvi/contracts';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { createQueryClient, keptOnDevice } from './queryClient.ts';
import { keepSaving, restoreCache } from './savedCache.ts';

const device = vi.hoisted(() => ({ saved: new Map<string, string>(), writes: 0 }));
vi.mock('idb-keyval', () => ({
  get: async (key: string) => device.saved.get(key),
  del: async (key: string) => device.saved.delete(key),
  async set(key: string, value: string) {
    device.saved.set(key, value);
    device.writes += 1;
  },
}));

const products = [{ id: 'a', name: 'Calça\n"X"' }, { id: 'b' }];
const list = { queryKey: ['products'], queryFn: async () => products, ...keptOnDevice };

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

let stopSaving = () => {};

/** Restarts the app with the saved cache. Later changes are saved within two seconds. */
async function restart() {
  const client = createQueryClient();
  stopSaving();
  stopSaving = keepSaving(client, await restoreCache(client));
  return client;
}
const pause = () => vi.advanceTimersByTimeAsync(2_000);

test('what the device keeps outlasts any number of starts without a connection', async () => {
  const client = await restart();
  await client.fetchQuery(list);
  await client.fetchQuery({ queryKey: ['orders'], queryFn: async () => 1 });
  await pause();

  const offline = await restart();
  const queryFn = () => Promise.reject(new Error('Sem conexão'));
  await offline.fetchQuery({ ...list, queryFn, retry: false }).catch(() => {});
  offline.setQueryData(['categories'], []);
  await pause();

  const later = await restart();
  expect(later.getQueryState(['products'])).toMatchObject({ status: 'success', data: products });
  expect(later.getQueryData(['orders'])).toBeUndefined();
});

test('a phone that was not opened for months can still sell offline', async () => {
  const client = await restart();
  await client.fetchQuery(list);
  await pause();
  await vi.advanceTimersByTimeAsync(300 * 24 * 60 * 60 * 1000);
  expect((await restart()).getQueryData(['products'])).toEqual(products);
});

test('a change is saved at once when the page is put away', async () => {
  const client = await restart();
  await client.fetchQuery(list);
  await pause();
  client.setQueryData(['products'], []);
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  onTestFinished(() => visibility.mockRestore());
  document.dispatchEvent(new Event('visibilitychange'));
  expect((await restart()).getQueryData(['products'])).toEqual([]);
});

test('nothing is written once nobody is signed in', async () => {
  const client = await restart();
  await client.fetchQuery(list);
  await pause();
  const before = device.writes;
  client.setQueryData(['me'], null);
  client.setQueryData(['products'], []);
  await pause();
  expect(device.writes).toBe(before);
});

test('nothing is written while the records are the same, or only now and then', async () => {
  const client = await restart();
  await client.fetchQuery(list);
  await pause();
  const before = device.writes;
  await client.fetchQuery({ queryKey: ['orders'], queryFn: async () => 1 });
  await client.refetchQueries();
  await pause();
  expect(device.writes).toBe(before);

  client.setQueryData(['products'], [products[0]]);
  await pause();
  expect(device.writes).toBe(before + 1);
  await vi.advanceTimersByTimeAsync(60 * 60 * 1000);
  await client.refetchQueries();
  await pause();
  expect(device.writes).toBe(before + 2);
});

test('the session that another version has kept is whole for this one', async () => {
  const company = { id: 'norte', settings: { sales: { maxDiscountPercent: 5 } } };
  const kept = (role: string) => ({ company, membership: { role, permissions: ['cash.operate'] } });
  const client = await restart();
  async function afterUpdate(role: string) {
    client.setQueryDefaults(['me'], keptOnDevice);
    client.setQueryData(['me'], kept(role));
    await pause();
    const saved = JSON.parse(device.saved.get('tv.cache') ?? '');
    device.saved.set('tv.cache', JSON.stringify({ ...saved, build: 'before' }));
    const later = createQueryClient();
    await restoreCache(later);
    return later.getQueryData(['me']);
  }
  expect(await afterUpdate('owner')).toMatchObject({
    company: {
      id: 'norte',
      settings: { sales: { maxDiscountPercent: 5 }, receipt: { copies: 1 } },
    },
    membership: { permissions: permissionKeys },
  });
  expect(await afterUpdate('custom')).toMatchObject(kept('custom'));
});
