// @vitest-environment happy-dom
import { type InfiniteData, type QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import type { PagedList, ProductCategory, ProductListItem } from '@torvi/contracts';
import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCategoryMutations } from './categories.ts';
import { useToggleFavorite } from './favorites.ts';
import { productKeys } from './keys.ts';
import { useCreateProduct, useProduct, useProductList } from './products.ts';
import { useDeleteProduct } from './useDeleteProduct.ts';

/**
 * Items are partial so that a test can list a product by its id alone.
 */
type Pages = InfiniteData<PagedList<Partial<ProductListItem>>>;

/** Responses of the fake server by request: a body, or the status of an error. 0: the connection fails. */
let answers: Record<string, unknown> = {};
/** Called while the server handles a request, to check the cache before the response. */
let onCall: (() => void) | undefined;
let calls: string[] = [];
let toasts: ToastRequest[] = [];
let cache: QueryClient;

async function answer(url: string, { method, body }: RequestInit) {
  const { pathname } = new URL(url);
  // The query string isn't part of the key, and `pathname` keeps percent-encoding, so an escaped
  // slash stays visible in `calls`.
  const call = `${method} ${pathname.replace('/api', '')}`;
  // The body is added to the record but not to the key: one entry in `answers` covers a call
  // whatever it sends.
  calls.push(typeof body === 'string' ? `${call} ${body}` : call);
  onCall?.();
  const found = answers[call];
  // `fetch` rejects with a TypeError when the connection fails, whereas an error status still
  // resolves to a response.
  if (found === 0) throw new TypeError('Failed to fetch');
  // A call without an entry succeeds with the body `null`, so tests list just the answers that
  // matter to them.
  return typeof found === 'number'
    ? Response.json({ error: { code: 'NO', message: 'Não pode.' } }, { status: found })
    : Response.json(found ?? null);
}

beforeEach(() => {
  [answers, calls, toasts, onCall] = [{}, [], [], undefined];
  // A new client for each test keeps cached lists and their stale marks from reaching the next
  // one.
  cache = createQueryClient();
  vi.stubGlobal('fetch', answer);
  // Toasts land in an array instead of on a screen, so a test can read them and press their action
  // through `onClick`.
  connectToastOutlet({ show: (toast) => toasts.push(toast), dismiss: () => {} });
});
afterEach(() => {
  vi.unstubAllGlobals();
  connectToastOutlet(null);
});

/**
 * Reads `cache` when it renders, so it picks up the client that `beforeEach` has just made.
 */
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={cache}>{children}</QueryClientProvider>
);
const screenWith = <Result,>(use: () => Result) => renderHook(use, { wrapper });
/**
 * Gives the result holder, not the value: `current` has to be read again after a change to see the
 * latest render.
 */
const hook = <Result,>(use: () => Result) => screenWith(use).result;

/**
 * The two flags are what the undo has to send back; the first test expects exactly these values in
 * its PATCH.
 */
const top = { id: 'top', name: 'Top', isFeatured: true, showInCatalog: false };
const listKeys = [productKeys.productList({}), productKeys.productList({ q: 'saia' })] as const;

/** Fills the cache with two lists: all products, and a search that doesn't find the product "Top". */
function fillLists() {
  const list = (...items: Partial<ProductListItem>[]): Pages => ({
    pages: [{ items, page: 1, pageSize: 30, total: items.length }],
    pageParams: [1],
  });
  // "Top" comes second on purpose: tests check that it returns to that place, and the favourite
  // test reads it as `items[1]`.
  cache.setQueryData(listKeys[0], list({ id: 'saia' }, top));
  cache.setQueryData(listKeys[1], list({ id: 'saia' }));
}
/**
 * Sums up the first page of both lists as text, such as "saia,top of 2", so that items and total
 * are compared together.
 */
const listed = () =>
  listKeys.map((key) => {
    const [page] = cache.getQueryData<Pages>(key)?.pages ?? [];
    return `${page?.items.map(({ id }) => id)} of ${page?.total}`;
  });
const isStale = () => cache.getQueryState(listKeys[0])?.isInvalidated;

test('a deleted product leaves every list at once and can be brought back as it was', async () => {
  fillLists();
  const onDeleted = vi.fn();
  // Clears itself first, so the check runs for the DELETE and not for the later restore calls.
  // That it is undefined afterwards proves that it ran.
  onCall = () => {
    onCall = undefined;
    expect(listed()).toEqual(['saia of 1', 'saia of 1']);
    expect(onDeleted).not.toHaveBeenCalled();
  };
  await hook(useDeleteProduct).current(top, onDeleted);
  expect(onCall).toBeUndefined();
  expect(onDeleted).toHaveBeenCalledOnce();
  expect(toasts[0]).toMatchObject({ title: '"Top" excluído', duration: 8_000 });

  // Presses the undo action. It takes two requests: one restores the product, the next sets its
  // flags again.
  toasts[0]?.action?.onClick();
  await waitFor(() => expect(toasts[1]?.title).toBe('Produto restaurado'));
  expect(calls).toEqual([
    'DELETE /products/top',
    'POST /products/top/restore',
    'PATCH /products/top {"isFeatured":true,"showInCatalog":false}',
  ]);
});

test.each([
  { failure: 'a refusal', status: 409 },
  { failure: 'a lost connection', status: 0 },
])(
  'after $failure a deleted product is back in its place, and nobody is led away',
  async ({ status }) => {
    fillLists();
    answers['DELETE /products/top'] = status;
    const onDeleted = vi.fn();
    await hook(useDeleteProduct).current(top, onDeleted);
    expect(onDeleted).not.toHaveBeenCalled();
    expect(toasts.map(({ kind }) => kind)).toEqual(['error']);
    // The product is back in second place with the total at 2, and the search that never contained
    // it is unchanged.
    expect(listed()).toEqual(['saia,top of 2', 'saia of 1']);
    expect(isStale()).toBe(true);
  },
);

test('a deletion that is answered late does not lead away from another screen', async () => {
  const onDeleted = vi.fn();
  const form = screenWith(useDeleteProduct);
  // Unmounts while the request is under way, so the answer arrives when the screen is gone. The
  // toast must still appear, but `onDeleted` must not run.
  onCall = form.unmount;
  await form.result.current(top, onDeleted);
  expect(toasts[0]?.title).toBe('"Top" excluído');
  expect(onDeleted).not.toHaveBeenCalled();
});

test('a product that came back only in part is listed again all the same', async () => {
  // The DELETE and the restore have no entry and succeed; just the PATCH that follows them fails.
  answers['PATCH /products/top'] = 500;
  await hook(useDeleteProduct).current(top);
  // Filled after the deletion, so the lists start out fresh and the stale mark checked below can
  // come only from the undo.
  fillLists();
  toasts[0]?.action?.onClick();
  await waitFor(() => expect(toasts[1]?.kind).toBe('error'));
  expect(toasts[1]?.description).toContain('O produto voltou');
  expect(isStale()).toBe(true);
});

// A 422 means that nothing was created, so the lists still hold. After a lost answer or a 502 the
// product may exist, so they have to be read again.
test.each([
  { outcome: 'a refusal', status: 422, refreshes: false },
  { outcome: 'a lost answer', status: 0, refreshes: true },
  { outcome: 'a failure behind the server', status: 502, refreshes: true },
  { outcome: 'success', status: undefined, refreshes: true },
])('after $outcome the lists are read again: $refreshes', async ({ status, refreshes }) => {
  fillLists();
  answers['POST /products'] = status;
  const create = hook(() => useCreateProduct());
  act(() => create.current.mutate({ name: 'Top', priceCents: 59_90 }));
  // Waits until the mutation has settled either way, since the rows end in both errors and
  // success.
  await waitFor(() => expect(create.current.isIdle || create.current.isPending).toBe(false));
  expect(isStale()).toBe(refreshes);
  // The failed POST isn't repeated, which could create the product twice. The stale lists cause no
  // call either, as no mounted hook uses them.
  expect(calls).toHaveLength(1);
});

test('a star answers at once and falls back when the server refuses', async () => {
  fillLists();
  answers['POST /products/top/favorite'] = 403;
  const star = () => cache.getQueryData<Pages>(listKeys[0])?.pages[0]?.items[1]?.isFeatured;
  const toggle = hook(useToggleFavorite);
  act(() => toggle.current.mutate('top'));
  // Checked without waiting, so the star must change before the server's refusal can undo it.
  expect(star()).toBe(false);
  await waitFor(() => expect(star()).toBe(true));
});

test('a renamed category shows its name at once, and its old one when that is refused', async () => {
  const names: unknown[] = [];
  const note = () =>
    names.push(cache.getQueryData<ProductCategory[]>(productKeys.categories)?.[0]?.name);
  cache.setQueryData(productKeys.categories, [{ id: 'a', name: 'Tops' }]);
  answers['PATCH /categories/a'] = 409;
  // Notes the name during the request; the second note, taken by hand after the error, must find
  // the old one.
  onCall = note;
  const categories = hook(useCategoryMutations);
  act(() => categories.current.update.mutate({ id: 'a', name: 'Croppeds' }));
  await waitFor(() => expect(categories.current.update.isError).toBe(true));
  note();
  expect(names).toEqual(['Croppeds', 'Tops']);
  expect(calls).toEqual(['PATCH /categories/a {"name":"Croppeds"}']);
});

test('an address can name no other call, and a long search is cut to what the server takes', async () => {
  // Unescaped, `../` would be resolved by the URL and lead to `/auth/me`. Escaped, the id stays a
  // single path segment.
  hook(() => useProduct('../auth/me'));
  // Without an id no request goes out, so the line below expects just one call.
  hook(() => useProduct(undefined));
  expect(calls).toEqual(['GET /products/..%2Fauth%2Fme']);

  // The shared fake drops the query string, so this one keeps the full address to read `q` from.
  const sent = vi.fn(async (_url: string) => Response.json(null));
  vi.stubGlobal('fetch', sent);
  hook(() => useProductList({ q: ` ${'a'.repeat(120)}` }));
  const [url = ''] = sent.mock.lastCall ?? [];
  expect(new URL(url).searchParams.get('q')).toHaveLength(100);
});
