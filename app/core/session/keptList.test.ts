// @vitest-environment happy-dom
import type { SessionRecord } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { createQueryClient } from '../query/queryClient.ts';
import { forgetKeptLists, keptApart } from './keptList.ts';
import { meKey } from './sessionCache.ts';

vi.stubGlobal('requestIdleCallback', (task: () => void) => setTimeout(task));
const device = vi.hoisted(() => new Map<string, unknown>([['tv.outbox', 'a sale']]));
vi.mock('idb-keyval', () => ({
  get: async (key: string) => device.get(key),
  set: async (key: string, value: unknown) => void device.set(key, value),
  del: async (key: string) => void device.delete(key),
  keys: async () => [...device.keys()],
}));

const ofServer = vi.fn(async () => [{ id: 'a', name: 'Calça "X"' }]);
const list = { queryKey: ['products', 'pos'], queryFn: keptApart(ofServer) };

/** The app as it starts anew, with the session that is known on the device. */
function start(user: string, store: string) {
  const client = createQueryClient();
  client.setQueryData(meKey, { user: { id: user }, company: { id: store } } as SessionRecord);
  return client;
}

test('a long list outlasts a restart for who was signed in, and is refreshed at once', async () => {
  await start('ana', 'azul').fetchQuery(list);
  await vi.waitFor(() => expect(device.size).toBe(2));

  const offline = start('ana', 'azul');
  ofServer.mockRejectedValue(new Error('Sem conexão'));
  const saved = await offline.fetchQuery(list);
  expect(saved).toEqual([{ id: 'a', name: 'Calça "X"' }]);
  await vi.waitFor(() => expect(offline.getQueryState(list.queryKey)?.isInvalidated).toBe(true));

  for (const other of [start('bia', 'azul'), start('ana', 'verde')]) {
    await expect(other.fetchQuery({ ...list, retry: false })).rejects.toThrow('Sem conexão');
  }
  await forgetKeptLists();
  expect([...device.keys()]).toEqual(['tv.outbox']);
});
