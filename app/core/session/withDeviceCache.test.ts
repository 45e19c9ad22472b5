// @vitest-environment happy-dom
import type { SessionRecord } from '@torvi/contracts';
import { expect, onTestFinished, test, vi } from 'vitest';
import { meKey, tryClaimPage } from '../platform/pageOwner.ts';
import { createQueryClient } from '../query/queryClient.ts';
import { closeSession, dropAllButMe } from './sessionCache.ts';
import { firstRowsOf, forgetKeptLists, withDeviceCache } from './withDeviceCache.ts';

const device = vi.hoisted(() => new Map<string, unknown>([['tv.outbox', 'a sale']]));
const room = vi.hoisted(() => ({ entries: Number.POSITIVE_INFINITY }));
vi.mock('idb-keyval', () => ({
  get: async (key: string) => device.get(key),
  async set(key: string, value: unknown) {
    if (device.size >= room.entries) throw new DOMException('Full', 'QuotaExceededError');
    device.set(key, value);
  },
  del: async (key: string) => void device.delete(key),
  keys: async () => [...device.keys()],
}));

const ofServer = vi.fn(async () => [{ id: 'a', name: 'Calça "X"' }]);
const list = { queryKey: ['products', 'pos'], queryFn: withDeviceCache(ofServer) };

/** Starts the app with a session that is saved on the device. */
function start(user: string, store: string) {
  const client = createQueryClient();
  const me = { user: { id: user }, company: { id: store } } as SessionRecord;
  client.setQueryData(meKey, me);
  tryClaimPage(me);
  return client;
}

test('a long list outlasts a restart for who was signed in, and is refreshed at once', async () => {
  const online = start('ana', 'azul');
  await online.fetchQuery(list);
  await vi.waitFor(() => expect(device.size).toBe(3));
  expect(firstRowsOf(online, list.queryKey)).toHaveLength(1);

  const offline = start('ana', 'azul');
  ofServer.mockRejectedValue(new Error('Sem conexão'));
  const saved = await offline.fetchQuery(list);
  expect(saved).toEqual([{ id: 'a', name: 'Calça "X"' }]);
  await vi.waitFor(() => expect(offline.getQueryState(list.queryKey)?.isInvalidated).toBe(true));

  for (const other of [start('bia', 'azul'), start('ana', 'verde')]) {
    await expect(other.fetchQuery({ ...list, retry: false })).rejects.toThrow('Sem conexão');
  }

  const older = { ...(device.get('tv.list.products.pos') as object), version: 'v0' };
  device.set('tv.list.products.pos', older);
  await expect(start('ana', 'azul').fetchQuery({ ...list, retry: false })).rejects.toThrow();

  await forgetKeptLists();
  expect([...device.keys()]).toEqual(['tv.outbox']);
});

test.each([
  { end: 'a sign-out', close: dropAllButMe },
  { end: 'the server has ended the session', close: closeSession },
])('rows that come after $end are not kept', async ({ close }) => {
  device.clear();
  const client = start('ana', 'azul');
  let answer = (_: { id: string; name: string }[]) => {};
  ofServer.mockReset().mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const late = client.fetchQuery(list).catch(() => {});
  await vi.waitFor(() => expect(ofServer).toHaveBeenCalled());
  await close(client);
  answer([{ id: 'a', name: 'Da loja azul' }]);
  await late;
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(firstRowsOf(client, list.queryKey)).toBeUndefined();
  expect(device.size).toBe(0);
});

test('the last change is written down as the page is put away, whole or not at all', async () => {
  device.clear();
  const client = start('ana', 'azul');
  const list = { queryKey: ['products', 'pos'], queryFn: withDeviceCache(ofServer) };
  const goods = (name: string) => Array.from({ length: 300 }, (_, id) => ({ id: `${id}`, name }));
  const read = async (name: string) => {
    ofServer.mockResolvedValueOnce(goods(name));
    await client.fetchQuery(list);
  };
  const putAway = () => document.dispatchEvent(new Event('visibilitychange'));
  const visibility = vi.spyOn(document, 'visibilityState', 'get');
  onTestFinished(() => visibility.mockRestore());
  await read('Ontem');
  await vi.waitFor(() => expect(device.has('tv.list.products.pos')).toBe(true));

  await read('Hoje');
  visibility.mockReturnValue('hidden');
  putAway();
  // Rows that arrive while the list is being saved are saved afterwards.
  await read('Agora');
  await vi.waitFor(() => expect(device.size).toBe(4));
  expect(await start('ana', 'azul').fetchQuery(list)).toEqual(goods('Agora'));

  await read('Depois');
  dropAllButMe(client);
  await forgetKeptLists();
  await vi.waitFor(() => expect(device.size).toBe(0));
});

test('a list that no longer fits on the device leaves its space to the sales', async () => {
  device.clear();
  const client = start('ana', 'azul');
  const read = vi.fn(async () => Array.from({ length: 300 }, (_, id) => ({ id: `${id}` })));
  room.entries = 2;
  onTestFinished(() => {
    room.entries = Number.POSITIVE_INFINITY;
  });
  const written = vi.spyOn(device, 'set');
  await client.fetchQuery({ ...list, queryFn: withDeviceCache(read) });
  await vi.waitFor(() => expect(written).toHaveBeenCalledTimes(2));
  await vi.waitFor(() => expect(device.size).toBe(0));
});
