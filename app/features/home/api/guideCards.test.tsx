// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import type { SessionRecord } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { meKey } from '#core/platform/pageOwner.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useGuideCard } from './guideCards.ts';

const patch = vi.hoisted(() => vi.fn());
vi.mock('#core/api/client.ts', () => ({ api: { patch } }));
vi.mock('#core/session/AuthProvider.tsx', async () => {
  const { useQuery } = await import('@tanstack/react-query');
  return {
    useMe: () =>
      useQuery({ queryKey: ['me'], queryFn: () => new Promise(() => {}), enabled: false }).data,
  };
});
afterEach(cleanup);

const store = (id: string, dismissedCards: string[]) =>
  ({
    company: { id, name: id, onboarding: { dismissedCards, completedTour: false } },
  }) as SessionRecord;
const lineLost = new ApiError(0, { message: 'Sem conexão' });

/**
 * Dismisses the card in the store "azul". The server's response is held back until the test calls `answer` or `fail`.
 */
async function dismissInAzul(dismissedCards: string[] = []) {
  const client = createQueryClient();
  client.setQueryData(meKey, store('azul', dismissedCards));
  let resolve: (stored: object) => void = () => {};
  let reject: (failure: Error) => void = () => {};
  patch.mockReturnValueOnce(
    new Promise((...settlers) => {
      [resolve, reject] = settlers;
    }),
  );
  const { result } = renderHook(() => useGuideCard('setup'), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  });
  const settle = () => new Promise((done) => setTimeout(done, 5));
  await act(async () => {
    result.current.dismiss();
    await settle();
  });
  await waitFor(() => expect(result.current.isDismissed).toBe(true));
  const then = (settleCall: () => void) =>
    act(async () => {
      settleCall();
      await settle();
    });
  return {
    client,
    card: result,
    answer: (cards: string[]) =>
      then(() => resolve({ dismissedCards: cards, completedTour: true })),
    fail: () => then(() => reject(lineLost)),
  };
}

test('a card that could not be put away comes back alone', async () => {
  const { client, card, fail } = await dismissInAzul(['tour']);
  client.setQueryData(meKey, store('azul', ['tour', 'setup', 'fiado']));
  await fail();
  await waitFor(() => expect(card.current.isDismissed).toBe(false));
  expect(client.getQueryData(meKey)).toEqual(store('azul', ['tour', 'fiado']));
});

test('an answer brings back no card that was put away after it', async () => {
  const { client, answer } = await dismissInAzul();
  client.setQueryData(meKey, store('azul', ['setup', 'fiado']));
  await answer(['setup']);
  await waitFor(() =>
    expect(client.getQueryData<SessionRecord>(meKey)?.company?.onboarding).toEqual({
      dismissedCards: ['setup', 'fiado'],
      completedTour: true,
    }),
  );
});
