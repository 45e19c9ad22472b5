// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCatalog } from '../api/catalog.ts';
import { usePublication } from './usePublication.ts';

afterEach(() => vi.unstubAllGlobals());

const onAir = (isPublished: boolean) => Response.json({ slug: 'flor', isPublished });

/** Returns a promise of a response that arrives when the test calls `arrive`. */
function slow(answer: Response) {
  // The promise runs its callback at once, so `arrive` already holds the resolving function when
  // `slow` returns. The empty function is only a starting value.
  let arrive = () => {};
  const promise = new Promise<Response>((resolve) => {
    arrive = () => resolve(answer);
  });
  return { promise, arrive };
}

test('a catalogue taken off the air stays off it, although an older reading answers last', async () => {
  const said: string[] = [];
  connectToastOutlet({ show: ({ title }) => said.push(title), dismiss: () => {} });
  const olderReading = slow(onAir(true));
  const refusal = slow(
    Response.json({ error: { code: 'FORBIDDEN', message: 'Plano vencido' } }, { status: 403 }),
  );
  // Readings are used up in order: the first load gets `true`, the refetch gets the delayed
  // answer, and later ones fall back to `false`, the state after the takedown.
  const readings = [onAir(true), olderReading.promise];
  // The first PATCH, from `takeDown`, succeeds. The second, from `publish`, waits for `arrive` and
  // then fails with status 403.
  const writes = [onAir(false), refusal.promise];
  // The fallback builds a new response for each call, because the body of a response can be read
  // only once.
  vi.stubGlobal('fetch', async (_url: string, { method }: RequestInit) =>
    method === 'PATCH' ? writes.shift() : (readings.shift() ?? onAir(false)),
  );
  const client = createQueryClient();
  const { result } = renderHook(
    () => {
      const { data = { isPublished: false }, refetch } = useCatalog();
      return { ...usePublication(data), refetch };
    },
    {
      wrapper: ({ children }) => (
        <QueryClientProvider client={client}>{children}</QueryClientProvider>
      ),
    },
  );
  await waitFor(() => expect(result.current.isPublished).toBe(true));

  // The refetch has to start before the write, so that its answer is the older one. `void` keeps
  // `act` from waiting for a promise that can't settle until `arrive` is called.
  act(() => void result.current.refetch());
  act(() => void result.current.takeDown());
  await waitFor(() => expect(said).toEqual(['Catálogo fora do ar']));
  // This answer still says `isPublished: true`. If it reached the cache as the latest state, the
  // catalogue would appear to be on the air again.
  olderReading.arrive();
  // Waiting until no query is fetching gives the late answer time to do its damage. Checked
  // earlier, the expectation could pass too soon.
  await waitFor(() => expect(client.isFetching()).toBe(0));
  expect(result.current.isPublished).toBe(false);

  // The switch moves before the server responds, and moves back when the server refuses the change.
  act(() => void result.current.publish());
  // The refusal hasn't arrived yet, so `true` can only come from the variables of the pending
  // mutation.
  await waitFor(() => expect(result.current.isPublished).toBe(true));
  refusal.arrive();
  await waitFor(() => expect(result.current.isPublished).toBe(false));
  // The second text is the message in the body of the refusal. No success toast for publishing may
  // appear between the two.
  expect(said).toEqual(['Catálogo fora do ar', 'Plano vencido']);
});

test('"Desfazer" publishes the catalogue that was taken down', async () => {
  const told: ToastRequest[] = [];
  connectToastOutlet({ show: (request) => told.push(request), dismiss: () => {} });
  const sent: unknown[] = [];
  // The answer is the same for reading and writing, because this test looks only at the bodies of
  // the PATCH requests.
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit) => {
    if (method === 'PATCH') sent.push(JSON.parse(String(body)));
    return onAir(false);
  });
  const client = createQueryClient();
  const { result } = renderHook(() => usePublication({ isPublished: true }), {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  });
  await act(() => result.current.takeDown());
  expect(sent).toEqual([{ isPublished: false }]);
  // Calls the toast's action as a press on its button would. If no toast was recorded, nothing is
  // sent and the next expectation fails.
  await act(async () => told[0]?.action?.onClick());
  expect(sent).toEqual([{ isPublished: false }, { isPublished: true }]);
});
