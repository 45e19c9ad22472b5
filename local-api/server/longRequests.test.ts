import { performance } from 'node:perf_hooks';
import { setImmediate as nextRound } from 'node:timers/promises';
import { sumOf } from '@torvi/contracts';
import Database from 'libsql';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { addTimeForRecord, checkTimeLimit } from '../database/timeLimit.ts';
import { inLimitedTransaction } from './inLimitedTransaction.ts';
import { Outbox } from './outbox.ts';

/** Time in milliseconds. It moves only while the server computes, or when it has nothing to do. */
let now = 0;
/** Part of this time in which the server had nothing to do. */
let idle = 0;
/** Requests that will be sent, and pauses that will end, at a later time. */
let later: { at: number; go: () => void }[] = [];

vi.mock('node:timers/promises', async (original) => ({
  ...(await original<typeof import('node:timers/promises')>()),
  setTimeout: (ms: number) =>
    new Promise<void>((resolve) => {
      later.push({ at: now + ms, go: resolve });
    }),
}));
beforeAll(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  vi.spyOn(performance, 'eventLoopUtilization').mockImplementation(() => ({
    idle,
    active: now - idle,
    utilization: 0,
  }));
  vi.spyOn(process, 'cpuUsage').mockImplementation(() => ({ user: now * 1000, system: 0 }));
});
afterAll(() => void vi.restoreAllMocks());

interface Sent {
  network: string;
  /** Time at which the request is sent, in seconds. */
  at: number;
  /** Seconds that the server needs for the request. */
  takes: number;
  /** Number of records that the request changes. */
  records?: number;
  /** Milliseconds that the server needs to receive the request. Absent: as on a slow server. */
  receiveMs?: number;
}

const db = new Database(':memory:');

/** Sends requests to an idle server. Returns for how many seconds each has waited for its answer. */
async function waitingTimes(requests: readonly Sent[]): Promise<number[]> {
  now += 3_600_000;
  const start = now;
  const waits = new Map<Sent, number>();
  const send = async (request: Sent) => {
    const { network: ip, at, takes, records = 0, receiveMs = 30 } = request;
    now += receiveMs;
    const client = { ip, type: 'web', userAgent: '', device: undefined } as const;
    const call = { db, client, signal: new AbortController().signal, outbox: new Outbox() };
    await inLimitedTransaction(call, () => {
      for (let record = 0; record < records; record++) addTimeForRecord(`${record}`);
      for (const end = now + takes * 1000; now < end; checkTimeLimit()) now += 50;
    });
    waits.set(request, (now - start) / 1000 - at);
  };
  later = requests.map((request) => ({
    at: start + request.at * 1000,
    go: () => void send(request),
  }));
  while (waits.size < requests.length) {
    later.sort((a, b) => a.at - b.at);
    const next = later.shift();
    if (!next) break;
    idle += Math.max(0, next.at - now);
    now = Math.max(now, next.at);
    next.go();
    await nextRound();
  }
  return requests.map((request) => waits.get(request) ?? 0);
}

const several = (count: number, sent: Sent): Sent[] =>
  Array.from({ length: count }, () => ({ ...sent }));

/** Returns sales of a shop from the given second on, one every 2.3 seconds. */
const sales = (from: number, count: number): Sent[] =>
  Array.from({ length: count }, (_, place) => ({
    network: 'shop',
    at: from + place * 2.3,
    takes: 0.1,
  }));

test.each([
  {
    what: 'a shop that is alone loads its lists almost without a rest',
    others: [],
    sent: several(5, { network: 'shop', at: 0, takes: 2 }),
    longest: 11.5,
    average: 7,
  },
  {
    what: 'long requests of a network are answered in the order in which they came',
    others: [],
    sent: Array.from({ length: 20 }, (_, place) => ({ network: 'shop', at: place * 2, takes: 2 })),
    longest: 8.5,
    average: 6,
  },
  {
    what: 'a sale is not behind the lists of colleagues',
    others: several(5, { network: 'shop', at: 0, takes: 2 }),
    sent: sales(0, 5),
    longest: 3,
    average: 1.1,
  },
  {
    what: 'while one network sends 20 requests of 10 seconds, others wait for one of them at most',
    others: several(20, { network: 'busy', at: 0, takes: 9.9 }),
    sent: sales(0, 100),
    longest: 11,
    average: 3.2,
  },
  {
    what: 'two networks with long requests rest at the same time, so that others are answered',
    others: ['one', 'two'].flatMap((network) =>
      several(9, { network, at: 0, takes: 9.9, receiveMs: 0 }),
    ),
    sent: sales(20, 80),
    longest: 11,
    average: 4,
  },
  {
    what: 'of two networks with long requests, neither waits until the other has finished',
    others: several(20, { network: 'one', at: 6, takes: 5 }),
    sent: several(3, { network: 'two', at: 0, takes: 5 }),
    longest: 50,
    average: 30,
  },
  {
    what: 'a long rest stays long when further requests begin to wait',
    others: Array.from({ length: 40 }, (_, at) => ({ network: 'busy', at, takes: 5 })),
    sent: sales(0, 50),
    longest: 5.5,
    average: 1.6,
  },
  {
    what: 'the first attempt of a stock count is short, too',
    others: [
      { network: 'busy', at: 0, takes: 2 },
      { network: 'busy', at: 0, takes: 14, records: 3_000 },
    ],
    sent: [{ network: 'shop', at: 2.05, takes: 0.1 }],
    longest: 0.3,
    average: 0.3,
  },
])('$what', async ({ others, sent, longest, average }) => {
  const waits = (await waitingTimes([...others, ...sent])).slice(others.length);
  expect(Math.max(...waits)).toBeLessThanOrEqual(longest);
  expect(sumOf(waits, (seconds) => seconds) / waits.length).toBeLessThanOrEqual(average);
});
