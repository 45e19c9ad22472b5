// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import type { GatewayCreateRequest, PaymentGateway } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useChangeGateway, useConnectGateway, useGateways } from './gateways.ts';

const answer = vi.fn<(url: string, request: RequestInit) => Promise<Response>>();
const json = (body: object) => new Response(JSON.stringify(body));

beforeEach(() => vi.stubGlobal('fetch', answer));
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

function open<Result>(useIt: () => Result) {
  const client = createQueryClient();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  return { client, hook: renderHook(useIt, { wrapper }).result };
}

test('a list that was asked for earlier does not undo a change', async () => {
  const listWith = (isActive: boolean) => json({ gateways: [{ id: 'mp', isActive }] });
  answer.mockResolvedValueOnce(listWith(true));
  const { hook } = open(() => ({ list: useGateways(), change: useChangeGateway('mp') }));
  const isActive = () => hook.current.list.data?.gateways[0]?.isActive;
  await waitFor(() => expect(isActive()).toBe(true));

  let arrive = () => {};
  answer.mockReturnValueOnce(
    new Promise((resolve) => {
      arrive = () => resolve(listWith(true));
    }),
  );
  void hook.current.list.refetch();
  answer.mockResolvedValueOnce(json({ id: 'mp', isActive: false } as PaymentGateway));
  answer.mockResolvedValueOnce(listWith(false));
  act(() => hook.current.change.mutate({ isActive: false }));
  await waitFor(() => expect(isActive()).toBe(false));
  await act(async () => {
    arrive();
    await new Promise((resolve) => setTimeout(resolve, 20));
  });
  expect(isActive()).toBe(false);
  // What else the earlier list had to tell is asked for again.
  await waitFor(() => expect(answer).toHaveBeenCalledTimes(4));
});

test('a second try after a lost answer is known again, and the credential goes with the form', async () => {
  answer.mockRejectedValue(new TypeError('Failed to fetch'));
  /** Presses the button of a newly opened form once for each credential, and tells the keys that were sent. */
  async function keysFor(...credentials: string[]) {
    let apiKey = '';
    const account = (): GatewayCreateRequest => ({ provider: 'asaas', credentials: { apiKey } });
    const { client, hook } = open(() => useConnectGateway((action) => action(), account));
    answer.mockClear();
    for (const [at, credential] of credentials.entries()) {
      apiKey = credential;
      act(() => hook.current.mutate('provider'));
      await waitFor(() => expect(answer).toHaveBeenCalledTimes(at + 1));
      await waitFor(() => expect(hook.current.isError).toBe(true));
      expect(String(answer.mock.lastCall?.[1].body)).toContain(credential);
      const kept = client.getMutationCache().getAll();
      expect(JSON.stringify(kept.map(({ state }) => state))).not.toContain('segredo');
    }
    cleanup();
    return answer.mock.calls.map(([, { headers }]) => new Headers(headers).get('idempotency-key'));
  }

  const [first, again, changed] = await keysFor('segredo', 'segredo', 'segredo-novo');
  expect(first).toEqual(expect.any(String));
  expect(again).toBe(first);
  expect(changed).not.toBe(first);
  // The same key would mean that something has remembered the call.
  expect(await keysFor('segredo-novo')).not.toContain(changed);
});
