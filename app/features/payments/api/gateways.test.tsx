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
  const { hook } = open(() => ({
    list: useGateways(),
    change: useChangeGateway({ id: 'mp', methods: [] }),
  }));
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
  // The list is loaded again, since the response to the cancelled request may have contained other changes.
  await waitFor(() => expect(answer).toHaveBeenCalledTimes(4));
});

test('a credential is kept nowhere once it was sent', async () => {
  answer.mockRejectedValue(new TypeError('Failed to fetch'));
  const account: GatewayCreateRequest = { provider: 'asaas', credentials: { apiKey: 'segredo' } };
  const { client, hook } = open(() =>
    useConnectGateway(
      (action) => action(),
      () => account,
    ),
  );
  act(() => hook.current.mutate('provider'));
  await waitFor(() => expect(hook.current.isError).toBe(true));
  expect(String(answer.mock.lastCall?.[1].body)).toContain('segredo');
  const kept = client.getMutationCache().getAll();
  expect(JSON.stringify(kept.map(({ state }) => state))).not.toContain('segredo');
});
