// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { ApiError } from '#core/api/errors.ts';
import { openLiveStream } from './openLiveStream.ts';

/**
 * Takes the place of `EventSource`. As an `EventTarget` it lets the tests dispatch server events
 * by hand, and `close` only sets a flag that they can check.
 */
class Stream extends EventTarget {
  static opened: Stream[] = [];
  isClosed = false;
  readonly url: string;

  constructor(url: string) {
    super();
    this.url = url;
    Stream.opened.push(this);
  }

  close() {
    this.isClosed = true;
  }
}

/**
 * Each test decides through this spy whether asking for a ticket succeeds.
 */
const post = vi.spyOn(api, 'post');
const onEvent = vi.fn();
const onChange = vi.fn();
const open = () => openLiveStream({ events: ['cash.updated'], onEvent, onChange });
/**
 * Sends an event to the stream opened last, or does nothing if none has been opened.
 */
const tell = (event: string, data?: string) =>
  Stream.opened.at(-1)?.dispatchEvent(new MessageEvent(event, { data }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('EventSource', Stream);
  Stream.opened = [];
  let tickets = 0;
  // The `&` shows that the ticket is encoded in the address: `t&1` must arrive there as `t%261`.
  post.mockReset().mockImplementation(async () => ({ ticket: `t&${++tickets}` }));
  onEvent.mockReset();
  onChange.mockReset();
});
afterEach(() => vi.useRealTimers());

test('a server out of reach is asked ever more rarely, and catching up follows', async () => {
  post.mockRejectedValue(new Error('no connection'));
  const stop = open();
  // The sixth failure would give 2 ** 6 = 64 seconds, which is cut to 60. Each round checks that
  // nothing is asked one millisecond before the wait ends.
  for (const seconds of [2, 4, 8, 16, 32, 60, 60]) {
    const calls = post.mock.calls.length;
    await vi.advanceTimersByTimeAsync(seconds * 1_000 - 1);
    expect(post).toHaveBeenCalledTimes(calls);
    await vi.advanceTimersByTimeAsync(1);
    expect(post).toHaveBeenCalledTimes(calls + 1);
  }

  post.mockResolvedValue({ ticket: 'new' });
  await vi.advanceTimersByTimeAsync(60_000);
  tell('ready');
  expect(onChange.mock.calls).toEqual([[true]]);

  // The `ready` event has set the failures back to 0, so this loss waits 2 seconds again instead
  // of 60.
  tell('error');
  await vi.advanceTimersByTimeAsync(2_000);
  expect(Stream.opened).toHaveLength(2);
  stop();
});

test('each stream has a ticket of its own and gives way to the next', async () => {
  const stop = open();
  // Advancing by 0 lets the promise of the ticket settle, after which the stream exists.
  await vi.advanceTimersByTimeAsync(0);
  tell('ready');
  expect(onChange.mock.calls).toEqual([[false]]);
  tell('cash.updated');
  expect(onEvent).toHaveBeenCalledOnce();

  tell('error');
  await vi.advanceTimersByTimeAsync(2_000);
  expect(Stream.opened.map(({ url }) => url)).toEqual([
    expect.stringMatching(/\/api\/events\?ticket=t%261$/),
    expect.stringMatching(/\/api\/events\?ticket=t%262$/),
  ]);
  expect(Stream.opened.map(({ isClosed }) => isClosed)).toEqual([true, false]);
  stop();
  expect(Stream.opened.at(-1)?.isClosed).toBe(true);
});

test('what was told while the page was opening is to be caught up with', async () => {
  // With the page 3,000 ms old, 2,000 quiet milliseconds don't reach back to its start, but 4,000
  // do.
  vi.spyOn(performance, 'now').mockReturnValue(3_000);
  const stop = open();
  await vi.advanceTimersByTimeAsync(0);
  for (const quietMs of [2_000, 4_000]) tell('ready', JSON.stringify({ quietMs }));
  expect(onChange.mock.calls).toEqual([[true], [false]]);
  stop();
});

test('a page that opens just when its user loses access loads its data again', async () => {
  post.mockRejectedValue(new ApiError(403, { message: 'Sem acesso.' }));
  const stop = open();
  await vi.advanceTimersByTimeAsync(0);
  expect(onChange.mock.calls).toEqual([[true]]);
  stop();
});

test('nothing opens after the end, whatever was on its way', async () => {
  // Covers three moments of stopping: before the ticket arrives, before its request fails, and
  // while a new attempt is waiting. Only the third gets as far as a stream.
  open()();
  post.mockRejectedValueOnce(new Error('no connection'));
  open()();
  const stop = open();
  await vi.advanceTimersByTimeAsync(0);
  tell('error');
  stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(post).toHaveBeenCalledTimes(3);
  expect(Stream.opened).toHaveLength(1);
});
