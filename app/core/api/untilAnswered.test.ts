// @vitest-environment happy-dom
import {
  countRetryMs,
  idempotencyKeyHeader,
  madeAgoHeader,
  type SessionRecord,
  serverSupportHeader,
  storeHeader,
} from '@torvi/contracts';
import { abortLeaveSignals, connectToastOutlet } from '@torvi/ui';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { steadyNow } from '../browser/steadyNow.ts';
import { tryClaimPage } from '../platform/pageOwner.ts';
import { api } from './client.ts';
import { UnknownOutcome } from './errors.ts';
import { endAllRetries, sessionSignal } from './sessionSignal.ts';
import { isFromRetry } from './untilAnswered.ts';

const fetched = vi.fn<typeof fetch>();
let store = 'store-1';

const fromServer = (status: number, body: object = {}) =>
  new Response(JSON.stringify(body), {
    status,
    headers: { [serverSupportHeader]: idempotencyKeyHeader },
  });

beforeAll(async () => {
  vi.stubGlobal('fetch', fetched);
  tryClaimPage({ user: { id: 'ana' }, company: { id: store } } as SessionRecord);
  fetched.mockResolvedValueOnce(fromServer(200));
  await api.get('/auth/me');
});
beforeEach(() => {
  vi.useFakeTimers();
  fetched.mockReset();
  store = 'store-1';
});
afterEach(() => vi.useRealTimers());
afterAll(() => vi.unstubAllGlobals());

/** Returns the result or the error of a write, after all timers have run. */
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

/** Responds with half a body, and never sends the rest. */
const brokenOff =
  (status: number): typeof fetch =>
  async (_url, init) =>
    new Response(
      new ReadableStream({
        start(body) {
          body.enqueue(new TextEncoder().encode('{"id":'));
          init?.signal?.addEventListener('abort', () => body.error(init.signal?.reason));
        },
      }),
      { status },
    );

const page = (status: number) => new Response('<h1>Wi-Fi</h1>', { status });
const json = (status: number, body: object) => Response.json(body, { status });
const error = { code: 'X', message: 'Assim não.' };

test.each([
  { loss: 'the connection breaks', lose: async () => Promise.reject(new TypeError('Failed')) },
  { loss: 'a proxy answers', lose: async () => page(502) },
  { loss: 'a gateway gives up in words of its own', lose: async () => json(504, { error }) },
  { loss: 'a network shows its own page', lose: async () => page(200) },
  { loss: 'nothing is heard', lose: silence },
  { loss: 'half an answer is heard', lose: brokenOff(200) },
  { loss: 'half a refusal is heard', lose: brokenOff(422) },
])('when $loss, the same press goes out again, to the same store', async ({ lose }) => {
  fetched.mockImplementationOnce(lose).mockImplementationOnce(async (...call) => {
    store = 'store-2';
    return lose(...call);
  });
  fetched.mockResolvedValueOnce(fromServer(200, { id: 'bill' }));
  const answer = await outcomeOf(api.post('/bills', { cents: 50_00 }));

  expect(answer).toEqual({ id: 'bill' });
  expect(isFromRetry(answer)).toBe(true);
  expect(fetched).toHaveBeenCalledTimes(3);
  expect(sent(idempotencyKeyHeader).size).toBe(1);
  expect([...sent(storeHeader)]).toEqual(['store-1']);
});

test('each retry tells anew how long ago the user has pressed', async () => {
  const minuteMs = 60_000;
  const visibility = vi.spyOn(document, 'visibilityState', 'get');
  function turnScreen(state: DocumentVisibilityState) {
    visibility.mockReturnValue(state);
    document.dispatchEvent(new Event('visibilitychange'));
  }
  fetched.mockImplementationOnce(async () => {
    // The phone corrects its clock.
    vi.setSystemTime(Date.now() + 5 * minuteMs);
    throw new TypeError('Failed');
  });
  fetched.mockImplementationOnce(async () => {
    // The phone sleeps, so only its clock goes on.
    turnScreen('hidden');
    vi.setSystemTime(Date.now() + 3 * minuteMs);
    turnScreen('visible');
    throw new TypeError('Failed');
  });
  fetched.mockResolvedValueOnce(fromServer(200));
  await outcomeOf(api.patch('/counts/1', {}, { madeAt: steadyNow() - 700 }));
  visibility.mockRestore();
  expect([...sent(madeAgoHeader)]).toEqual(['700', '1200', `${2200 + 3 * minuteMs}`]);
});

test.each([
  { answer: 'a refusal', status: 422, give: () => fromServer(422, { error }) },
  { answer: "the server's own fault", status: 500, give: () => fromServer(500, { error }) },
])('$answer is an answer, and the next press another one', async ({ status, give }) => {
  fetched.mockImplementation(async () => give());
  for (const _press of [1, 2]) {
    expect(await outcomeOf(api.del('/bills/1'))).toMatchObject({ status });
  }
  expect(fetched).toHaveBeenCalledTimes(2);
  expect(sent(idempotencyKeyHeader).size).toBe(2);
});

test.each([
  { no: 'a page', say: () => page(404) },
  { no: 'JSON', say: () => json(429, { error: { code: 429, message: 'Too many requests' } }) },
])('a plain no in $no ends the press, which may have been done before', async ({ say }) => {
  fetched.mockRejectedValueOnce(new TypeError('Failed'));
  fetched.mockImplementation(async () => say());
  expect(await outcomeOf(api.post('/bills', {}))).toBeInstanceOf(UnknownOutcome);
  expect(fetched).toHaveBeenCalledTimes(2);
});

test('nothing is done any more for somebody who has left', async () => {
  fetched.mockImplementation(silence);
  // The user leaves the page 10 seconds after the write began.
  setTimeout(abortLeaveSignals, 10_000);
  expect(await outcomeOf(api.patch('/bills/1', {}))).toBeInstanceOf(UnknownOutcome);
  expect(fetched).toHaveBeenCalledTimes(1);

  fetched.mockReset().mockRejectedValue(new TypeError('Failed'));
  expect(await outcomeOf(api.post('/orders', {}, { once: true }))).not.toBeInstanceOf(
    UnknownOutcome,
  );
  expect(fetched).toHaveBeenCalledTimes(1);
});

test('a write with limits of its own outlasts its page, but not the session', async () => {
  const minuteMs = 60_000;
  fetched.mockRejectedValue(new TypeError('Failed'));
  const retry = { until: sessionSignal(), forMs: countRetryMs };
  setTimeout(abortLeaveSignals, minuteMs);
  setTimeout(endAllRetries, 15 * minuteMs);
  expect(await outcomeOf(api.patch('/counts/1', {}, { retry }))).toBeInstanceOf(UnknownOutcome);
  expect(fetched.mock.calls.length).toBeGreaterThan(150);

  // What was waiting for its turn isn't sent in the name of the next user.
  fetched.mockClear();
  expect(await outcomeOf(api.patch('/counts/1', {}, { retry }))).toBeInstanceOf(UnknownOutcome);
  expect(fetched).not.toHaveBeenCalled();
});

test('after two hours offline, a request that hangs is sent again as soon as at first', async () => {
  const back = Date.now() + 2 * 60 * 60_000;
  fetched.mockImplementation(async (...request) => {
    if (Date.now() < back) throw new TypeError('Failed');
    fetched.mockResolvedValueOnce(fromServer(200, { id: 'count' }));
    return silence(...request);
  });
  const retry = { until: sessionSignal(), forMs: countRetryMs };
  expect(await outcomeOf(api.patch('/counts/1', {}, { retry }))).toEqual({ id: 'count' });
  expect(Date.now() - back).toBeLessThan(35_000);
});

test('who leaves while the answer is on its way hears that it still is, and who leaves later hears nothing', async () => {
  const raised: string[] = [];
  const outlet = {
    show: ({ title }: { title: string }) => raised.push(title),
    dismiss: () => raised.pop(),
  };
  connectToastOutlet(outlet);
  // Removes the toasts of earlier tests.
  raised.length = 0;
  fetched.mockImplementationOnce(
    () => new Promise((resolve) => setTimeout(() => resolve(fromServer(200)), 5_000)),
  );
  const press = api.post('/bills', {});
  await vi.advanceTimersByTimeAsync(2_000);
  abortLeaveSignals();
  await vi.advanceTimersByTimeAsync(2_000);
  expect(raised).toEqual(['Ainda estamos salvando o que você enviou']);
  await vi.advanceTimersByTimeAsync(2_000);
  await press;
  abortLeaveSignals();
  await vi.advanceTimersByTimeAsync(2_000);
  expect(raised).toEqual([]);
});

// 300 kB take 75 seconds at 4 kB/s.
const large = 'x'.repeat(300_000);
test.each([
  { what: 'a long list', send: () => api.post('/products/import', { rows: large }) },
  { what: 'a photo', send: () => api.upload('/uploads/images', new Blob([large])) },
])('$what gets through a slow line in the end', async ({ send }) => {
  fetched.mockImplementation(
    (_url, init) =>
      new Promise((resolve, reject) => {
        setTimeout(() => resolve(fromServer(200, { id: 'import' })), 75_000);
        init?.signal?.addEventListener('abort', () => reject(init.signal?.reason));
      }),
  );
  expect(await outcomeOf(send())).toEqual({ id: 'import' });
});

test('a server that no longer knows a press again gets each once', async () => {
  fetched.mockResolvedValueOnce(new Response('{}'));
  await api.get('/auth/me');
  fetched.mockReset().mockRejectedValue(new TypeError('Failed'));
  expect(await outcomeOf(api.post('/bills', {}))).toMatchObject({ status: 0 });
  expect(fetched).toHaveBeenCalledTimes(1);
  // The key is sent even without retries, because browsers themselves may repeat a request after a connection breaks.
  expect([...sent(idempotencyKeyHeader)]).toEqual([expect.any(String)]);

  // Retries also end when the server is downgraded while a write is waiting.
  fetched.mockReset().mockResolvedValueOnce(fromServer(200));
  await api.get('/auth/me');
  fetched.mockRejectedValueOnce(new TypeError('Failed'));
  fetched.mockResolvedValueOnce(new Response('{}'));
  const press = outcomeOf(api.post('/bills', {}));
  await api.get('/products');
  expect(await press).toBeInstanceOf(UnknownOutcome);
  expect(fetched).toHaveBeenCalledTimes(3);
});
