// @vitest-environment happy-dom
import { heedsHeader, pressHeader, storeHeader } from '@torvi/contracts';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { api } from './client.ts';
import { UnknownOutcome } from './errors.ts';
import { followStore } from './headers.ts';
import { isLateAnswer } from './untilAnswered.ts';

const fetched = vi.fn<typeof fetch>();
let store = 'store-1';

const fromServer = (status: number, body: object = {}) =>
  new Response(JSON.stringify(body), { status, headers: { [heedsHeader]: pressHeader } });

beforeAll(async () => {
  vi.stubGlobal('fetch', fetched);
  followStore(() => store);
  fetched.mockResolvedValueOnce(fromServer(200));
  await api.get('/auth/me');
});
beforeEach(() => {
  vi.useFakeTimers();
  fetched.mockReset();
  store = 'store-1';
  history.replaceState(null, '', '/produtos');
});
afterEach(() => vi.useRealTimers());
afterAll(() => vi.unstubAllGlobals());

/** What came of a press, once everything that it waits for has passed. */
async function outcomeOf(press: Promise<unknown>) {
  const outcome = press.catch((failure: unknown) => failure);
  await vi.runAllTimersAsync();
  return outcome;
}
const sent = (header: string) =>
  new Set(fetched.mock.calls.map(([, init]) => new Headers(init?.headers).get(header)));

const silence: typeof fetch = (_url, init) =>
  new Promise((_resolve, reject) =>
    init?.signal?.addEventListener('abort', () => reject(init.signal?.reason)),
  );

test.each([
  { loss: 'the connection breaks', lose: async () => Promise.reject(new TypeError('Failed')) },
  { loss: 'a proxy answers', lose: async () => new Response('<h1>502</h1>', { status: 502 }) },
  { loss: 'a proxy finds no server', lose: async () => new Response('404', { status: 404 }) },
  { loss: 'a network shows its own page', lose: async () => new Response('<h1>Wi-Fi</h1>') },
  { loss: 'nothing is heard', lose: silence },
])('when $loss, the same press goes out again, to the same store', async ({ lose }) => {
  fetched.mockImplementationOnce(lose).mockImplementationOnce(async (...call) => {
    store = 'store-2';
    return lose(...call);
  });
  fetched.mockResolvedValueOnce(fromServer(200, { id: 'bill' }));
  const answer = await outcomeOf(api.post('/bills', { cents: 50_00 }));

  expect(answer).toEqual({ id: 'bill' });
  expect(isLateAnswer(answer)).toBe(true);
  expect(fetched).toHaveBeenCalledTimes(3);
  expect(sent(pressHeader).size).toBe(1);
  expect([...sent(storeHeader)]).toEqual(['store-1']);
});

test.each([
  { answer: 'a refusal', status: 422 },
  { answer: "the server's own fault", status: 500 },
])('$answer is an answer, and the next press another one', async ({ status }) => {
  const error = { code: 'X', message: 'Assim não.' };
  fetched.mockImplementation(async () => fromServer(status, { error }));
  for (const _press of [1, 2]) {
    expect(await outcomeOf(api.del('/bills/1'))).toMatchObject({ status, message: 'Assim não.' });
  }
  expect(fetched).toHaveBeenCalledTimes(2);
  expect(sent(pressHeader).size).toBe(2);
});

test('nothing is done any more for somebody who has left', async () => {
  fetched.mockImplementation(silence);
  setTimeout(() => history.replaceState(null, '', '/clientes'), 21_000);
  expect(await outcomeOf(api.patch('/bills/1', {}))).toBeInstanceOf(UnknownOutcome);
  expect(fetched.mock.calls.length).toBeLessThanOrEqual(2);

  fetched.mockReset().mockRejectedValue(new TypeError('Failed'));
  expect(await outcomeOf(api.post('/orders', {}, { once: true }))).not.toBeInstanceOf(
    UnknownOutcome,
  );
  expect(fetched).toHaveBeenCalledTimes(1);
});
