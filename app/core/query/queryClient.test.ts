import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { expect, test } from 'vitest';
import { ApiError, shownInForm } from '../api/errors.ts';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';
import { createQueryClient } from './queryClient.ts';

test.each([
  {
    what: 'a failure nobody else shows',
    silent: false,
    failure: new Error('Não salvou'),
    toasts: 1,
  },
  { what: 'one that its screen shows', silent: true, failure: new Error('Não salvou'), toasts: 0 },
  { what: 'a change of mind', silent: false, failure: new ReauthCanceled(), toasts: 0 },
  {
    what: 'one that its form takes',
    silent: false,
    failure: new Error('Não salvou'),
    isTaken: true,
    toasts: 0,
  },
])('$what raises $toasts toasts', async ({ silent, failure, isTaken, toasts }) => {
  const shown: ToastRequest[] = [];
  connectToastOutlet({ show: (toast) => shown.push(toast), dismiss: () => {} });
  const mutation = createQueryClient()
    .getMutationCache()
    .build(createQueryClient(), { mutationFn: () => Promise.reject(failure), meta: { silent } });
  await mutation.execute(undefined).catch((thrown) => isTaken && shownInForm.add(thrown));
  await new Promise((resolve) => setTimeout(resolve));
  expect(shown).toHaveLength(toasts);
});

const order = { id: 'a', status: 'canceled' };
test.each([
  { outcome: 'its answer', reply: async () => order, stale: ['list', 'stock'], status: 'canceled' },
  {
    outcome: 'a lost answer',
    reply: () => Promise.reject(new ApiError(0, { message: 'Sem conexão' })),
    stale: ['list', 'detail', 'stock'],
    status: 'open',
  },
  {
    outcome: 'a refusal',
    reply: () => Promise.reject(new ApiError(409, { message: 'Já cancelado' })),
    stale: [],
    status: 'open',
  },
  {
    outcome: 'a refusal that may come from an older record',
    reply: () => Promise.reject(new ApiError(409, { message: 'Já cancelado' })),
    alsoWhenRefused: true,
    stale: ['list', 'detail', 'stock'],
    status: 'open',
  },
  {
    outcome: 'a change of mind',
    reply: () => Promise.reject(new ReauthCanceled()),
    alsoWhenRefused: true,
    stale: [],
    status: 'open',
  },
])(
  'after $outcome a write reads again what it may have changed',
  async ({ reply, stale, status, alsoWhenRefused = false }) => {
    const cache = createQueryClient();
    const keys = {
      list: ['orders', 'list'],
      detail: ['orders', 'a'],
      stock: ['stock'],
      team: ['team'],
    };
    for (const key of Object.values(keys)) cache.setQueryData(key, { status: 'open' });
    const meta = {
      silent: true,
      changes: ['orders', 'stock'] as const,
      alsoWhenRefused,
      record: (answer: typeof order) => [keys.detail, answer] as const,
    };
    const write = cache.getMutationCache().build(cache, { mutationFn: reply, meta });
    await write.execute(undefined).catch(() => {});

    const isStale = (name: string) => cache.getQueryState(keys[name as 'list'])?.isInvalidated;
    expect(Object.keys(keys).filter(isStale)).toEqual(stale);
    expect(cache.getQueryData(keys.detail)).toMatchObject({ status });
  },
);

test('an answer that comes after the store was switched shows nothing in the new one', async () => {
  const cache = createQueryClient();
  const open = (id: string) => cache.setQueryData(['me'], { company: { id } });
  open('azul');
  const write = cache.getMutationCache().build(cache, {
    async mutationFn() {
      open('verde');
      cache.setQueryData(['catalog'], { slug: 'verde' });
      return { slug: 'azul' };
    },
    meta: { record: (catalog: object) => [['catalog'], catalog] as const },
  });
  await write.execute(undefined);
  expect(cache.getQueryData(['catalog'])).toEqual({ slug: 'verde' });
});
