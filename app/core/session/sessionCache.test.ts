// @vitest-environment happy-dom
import type { SessionRecord } from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { meKey } from '../platform/pageOwner.ts';
import { createQueryClient } from '../query/queryClient.ts';
import { reloadPageAfterWrites } from './reloadPageAfterWrites.ts';
import { closeSession, fetchMe, meQuery, openSession } from './sessionCache.ts';

vi.mock('./reloadPageAfterWrites.ts', () => ({ reloadPageAfterWrites: vi.fn() }));

const fetched = vi.fn<typeof fetch>();
let cache = createQueryClient();

/** Returns the session of a user in a store, with only the fields that these tests need. */
const record = (user: string, store: string) =>
  ({ user: { id: user }, company: { id: store }, companies: [{ id: 'azul' }] }) as SessionRecord;

const signedOut = { error: { code: 'UNAUTHENTICATED', message: 'Entre de novo.' } };
const answer = (status: number, body?: unknown) =>
  fetched.mockResolvedValueOnce(new Response(body ? JSON.stringify(body) : '{}', { status }));

beforeEach(() => {
  cache = createQueryClient();
  cache.setQueryData(['products'], ['of the last store']);
  localStorage.clear();
  vi.stubGlobal('fetch', fetched);
});
afterEach(() => {
  vi.unstubAllGlobals();
  fetched.mockReset();
  vi.mocked(reloadPageAfterWrites).mockReset();
});

const isPageLeft = () => vi.mocked(reloadPageAfterWrites).mock.calls.length > 0;

test.each([
  { who: 'the same user in the same store', next: record('ana', 'azul'), isFresh: false },
  { who: 'the same user in another store', next: record('ana', 'verde'), isFresh: true },
  { who: 'another user in the same store', next: record('bia', 'azul'), isFresh: true },
])('after a sign-out, $who gets a fresh page: $isFresh', async ({ next, isFresh }) => {
  await openSession(cache, { me: record('ana', 'azul') });
  expect(isPageLeft()).toBe(false);
  await closeSession(cache);
  await openSession(cache, { me: next });
  expect(isPageLeft()).toBe(isFresh);
  // The next page must not receive data of the previous store.
  expect(cache.getQueryData(['products']) === undefined).toBe(isFresh);
  expect(cache.getQueryData(meKey)).toEqual(next);
});

test('the end of a session leaves other records until the next one opens', async () => {
  cache.setQueryData(meKey, record('ana', 'azul'));
  await closeSession(cache);
  expect(cache.getQueryData(meKey)).toBeNull();
  expect(cache.getQueryData(['products'])).toBeDefined();
});

test('a store switched elsewhere is noticed when the session is read again', async () => {
  cache.setQueryData(meKey, record('ana', 'azul'));
  // The session is loaded again while the page is still waiting to be reloaded.
  for (const _reading of ['first', 'second']) {
    answer(200, record('ana', 'verde'));
    await cache.fetchQuery({ ...meQuery, staleTime: 0 });
  }
  expect(vi.mocked(reloadPageAfterWrites).mock.calls).toEqual([[cache, '/inicio']]);
});

test('a late "signed out" does not undo a sign-in', async () => {
  let answerLate = (_: Response) => {};
  fetched.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
  const late = cache.fetchQuery(meQuery).catch(() => {});
  await openSession(cache, { me: record('ana', 'azul') });
  answerLate(Response.json(signedOut, { status: 401 }));
  await late;
  expect(cache.getQueryData(meKey)).toEqual(record('ana', 'azul'));
});

test('a sign-out that is owed is made up for before anyone counts as signed in', async () => {
  localStorage.setItem('tv.signout', '1');
  fetched.mockRejectedValue(new TypeError('Failed to fetch'));
  expect(await fetchMe({ client: cache })).toBeNull();
  expect(fetched.mock.calls[0]?.[0]).toMatch(/auth\/logout$/);
  expect(localStorage.getItem('tv.signout')).toBe('1');

  answer(401, signedOut);
  answer(200, record('ana', 'azul'));
  expect(await fetchMe({ client: cache })).toEqual(record('ana', 'azul'));
  expect(localStorage.getItem('tv.signout')).toBeNull();
});
