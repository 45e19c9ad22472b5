// @vitest-environment happy-dom
import { QueryClientProvider, useMutation } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { connectToastOutlet } from '@torvi/ui';
import { createElement } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { ApiError, takeErrorMessage } from '../api/errors.ts';
import { ReauthCanceled } from '../api/ReauthCanceled.ts';
import { createQueryClient } from './queryClient.ts';

const refusal = () => new ApiError(409, { message: 'Já aplicado' });
test.each([
  { what: 'a failure that its screen says nothing of', toasts: ['Já aplicado'] },
  { what: 'one that its screen shows as it hears of it', onError: takeErrorMessage, toasts: [] },
  { what: 'one that its screen is drawn with', draw: takeErrorMessage, toasts: [] },
  {
    what: 'one that comes when its screen is gone',
    onError: takeErrorMessage,
    draw: takeErrorMessage,
    hasLeft: true,
    toasts: ['Já aplicado'],
  },
  { what: 'what may fail unheard', failsUnheard: true, toasts: [] },
  { what: 'a change of mind', failure: new ReauthCanceled(), toasts: [] },
])(
  '$what raises the toasts $toasts',
  async ({ failure = refusal(), failsUnheard = false, onError, draw, hasLeft, toasts }) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const raised: string[] = [];
    connectToastOutlet({ show: ({ title }) => raised.push(title), dismiss: () => {} });
    const client = createQueryClient();
    const answer = () =>
      new Promise<never>((_, reject) => {
        setTimeout(() => reject(failure), 20);
      });
    const screen = renderHook(
      () => {
        const write = useMutation({ mutationFn: answer, meta: { failsUnheard } });
        if (write.error) draw?.(write.error);
        return write;
      },
      { wrapper: ({ children }) => createElement(QueryClientProvider, { client }, children) },
    );
    act(() =>
      screen.result.current.mutate(undefined, { onError: (thrown) => void onError?.(thrown) }),
    );
    if (hasLeft) screen.unmount();
    await act(() => vi.advanceTimersByTimeAsync(100));
    expect(raised).toEqual(toasts);
  },
);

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
      failsUnheard: true,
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
