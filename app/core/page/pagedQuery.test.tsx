// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, renderHook, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useExclusiveMutation } from '../query/useExclusiveMutation.ts';
import { loadMorePropsOf, usePagedQuery } from '../query/usePagedQuery.ts';
import { LoadMore } from './LoadMore.tsx';

const fetched = vi.fn<(url: string) => Promise<Response>>();
/** Reports that the list's footer is visible. Undefined: the footer isn't observed. */
let showFooter: (() => void) | undefined;

beforeEach(() => {
  vi.stubGlobal('fetch', fetched);
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(onChange: (changes: { isIntersecting: boolean }[]) => void) {
        showFooter = () => act(() => onChange([{ isIntersecting: true }]));
      }
      observe() {}
      disconnect() {
        showFooter = undefined;
      }
    },
  );
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

function Cache({ children }: { children: ReactNode }) {
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  return <QueryClientProvider client={client}>{children}</QueryClientProvider>;
}

function Letters() {
  const list = usePagedQuery<{ id: string }>({
    queryKey: ['letters'],
    path: '/letters',
    filters: { q: ' '.padEnd(200, 'x') },
    pageSize: 2,
  });
  return (
    <>
      <p>{list.data && `${list.data.items.map(({ id }) => id).join('')} of ${list.data.total}`}</p>
      <LoadMore {...loadMorePropsOf(list)} />
    </>
  );
}

const page = (number: number, total: number, letters: string) =>
  Response.json({ items: Array.from(letters, (id) => ({ id })), page: number, pageSize: 2, total });

test('a list loads on as its end comes near, and after a failure waits for the button', async () => {
  fetched.mockResolvedValueOnce(page(1, 4, 'ab'));
  render(<Letters />, { wrapper: Cache });
  await screen.findByText('ab of 4');

  // Meanwhile, another record was added at the top, so "b" has moved to the second page.
  fetched.mockResolvedValueOnce(page(2, 5, 'bc'));
  showFooter?.();
  await screen.findByText('abc of 5');
  expect(fetched.mock.lastCall?.[0]).toMatch(/\/api\/letters\?q=x{100}&page=2&pageSize=2$/);

  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  showFooter?.();
  const more = await screen.findByRole('button', { name: 'Carregar mais' });
  await waitFor(() => expect(showFooter).toBeUndefined());

  fetched.mockResolvedValueOnce(page(3, 5, 'd'));
  await userEvent.click(more);
  await screen.findByText('abcd of 5');
  expect(screen.queryByRole('button')).toBeNull();
});

test('what creates a record runs once, however often it is asked meanwhile', async () => {
  const create = vi
    .fn<(name: string) => Promise<void>>()
    .mockRejectedValueOnce(new Error('Offline'));
  const { result } = renderHook(() => useExclusiveMutation({ mutationFn: create }), {
    wrapper: Cache,
  });
  act(() => {
    result.current.mutate('Top');
    result.current.mutate('Top');
  });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(create).toHaveBeenCalledOnce();

  act(() => result.current.mutate('Top'));
  await waitFor(() => expect(create).toHaveBeenCalledTimes(2));
});
