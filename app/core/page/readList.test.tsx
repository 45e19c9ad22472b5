// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { usePagedQuery } from '../query/usePagedQuery.ts';
import { ReadList } from './ReadList.tsx';

/** Ids that the server returns for each search text. Other searches fail. */
let found: Record<string, string[]>;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', async (url: string) => {
    const items = found[new URL(url, location.href).searchParams.get('q') ?? '']?.map((id) => ({
      id,
    }));
    if (!items) return Response.json({}, { status: 500 });
    const similar = url.includes('q=similar') && { isSimilar: true };
    return Response.json({ items, page: 1, pageSize: 30, total: items.length, ...similar });
  });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function Letters({ q, sort }: { q: string; sort: string }) {
  const filters = { q, sort };
  const list = usePagedQuery<{ id: string }>({
    queryKey: ['letters', filters],
    path: '/letters',
    filters,
    pageSize: 30,
    keepsPrevious: true,
  });
  return (
    <ReadList list={list} what="as letras" empty="Nada">
      {(letters) => letters.map(({ id }) => id)}
    </ReadList>
  );
}

/** Returns what screen readers announce within the next 4 seconds. */
async function heard() {
  const said = new Set<string>();
  for (let passed = 0; passed < 4_000; passed += 50) {
    await act(() => vi.advanceTimersByTimeAsync(50));
    for (const region of document.querySelectorAll('[role=status].sr-only')) {
      if (region.textContent) said.add(region.textContent);
    }
  }
  return [...said];
}

test('a list says what a search has found, once, and nothing else', async () => {
  found = { '': ['a', 'b', 'c'], a: ['a'], x: [], similar: ['a', 'b'] };
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const show = (q: string, sort = 'name') => (
    <QueryClientProvider client={client}>
      <Letters q={q} sort={sort} />
    </QueryClientProvider>
  );
  const { rerender } = render(show(''));
  expect(await heard()).toEqual([]);

  rerender(show('x'));
  expect(await heard()).toEqual(['Nada encontrado']);
  rerender(show('a'));
  expect(await heard()).toEqual(['1 resultado']);
  rerender(show('similar'));
  expect(await heard()).toEqual(['2 resultados parecidos']);
  // This result is already in the cache. It is announced again.
  rerender(show('x'));
  expect(await heard()).toEqual(['Nada encontrado']);
  rerender(show(''));
  expect(await heard()).toEqual(['3 resultados']);

  rerender(show('', 'newest'));
  expect(await heard()).toEqual([]);
  found[''] = ['a', 'b', 'c', 'd'];
  await act(() => client.invalidateQueries());
  expect(await heard()).toEqual([]);
  expect(screen.getByText('abcd')).toBeDefined();
});

test('a list that cannot be loaded says so', async () => {
  found = {};
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  render(
    <QueryClientProvider client={client}>
      <Letters q="" sort="name" />
    </QueryClientProvider>,
  );
  expect(await heard()).toEqual(['Não foi possível carregar as letras']);
});
