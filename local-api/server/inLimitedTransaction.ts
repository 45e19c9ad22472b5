import { performance } from 'node:perf_hooks';
import { setTimeout as sleep } from 'node:timers/promises';
import { networkOf } from '../accounts/rateLimits.ts';
import { inTransaction } from '../database/database.ts';
import { type TimeLimit, TimeLimitError, withTimeLimit } from '../database/timeLimit.ts';
import type { Call } from './call.ts';
import { refuse } from './refusal.ts';
import { runInQueue } from './runInQueue.ts';

/** Limit of each request. Correcting the costs of a sale takes 0.4 ms on a fast server and 1.7 ms on a slow one. */
const fullLimit: TimeLimit = { maxMs: 10_000, msPerRecord: 2 };
/** Limit of the attempt that a request has while its network rests. Requests that need more time are long. */
const shortLimit: TimeLimit = { maxMs: 200, msPerRecord: 0 };

/** Rest of a network after a long request. Until it ends, the network's other long requests wait. */
interface Rest {
  /** `freeMs()` and `idleMs()` at the end of the request. */
  freeSince: number;
  idleSince: number;
  /** Length of the rest if other networks need the server too: that of the request, at most 10 seconds. */
  fullMs: number;
  /** Whether other networks need the server too. Otherwise the rest is only a part of its full length (`alonePart`). */
  isShared: boolean;
}

/**
 * Part of the full rest for which the server must have been idle before a network that is alone goes on. This is enough
 * to notice requests of other networks.
 */
const alonePart = 1 / 20;
/** Time in milliseconds after the latest long request from which `pauseAfterLong` no longer waits. */
const maxPauseMs = 500;

/** Latest rest of each network. */
const rests = new Map<string, Rest>();
/** Time that the server has spent on long requests so far, in milliseconds. */
let longRequestsMs = 0;
/** End of the latest long request, as `freeMs()` and `idleMs()`. */
let lastEnd = { freeMs: Number.NEGATIVE_INFINITY, idleMs: 0 };

/** Refusal of a request that has computed for too long. The same request would be refused again. */
export const tooLong = refuse.unprocessable(
  'Isto é demais para uma vez só, e nada foi salvo. Divida em partes menores e tente de novo.',
);

/**
 * Runs `act` in a transaction. All other requests wait meanwhile, so `act` is refused when its time (`fullLimit`) is up.
 *
 * After a long request, the network's next long ones wait before they are carried out. The server answers all other
 * requests in the meantime. `act` then runs twice, because only the first attempt shows that it takes long.
 */
export async function inLimitedTransaction<Result>(
  call: Pick<Call, 'db' | 'client' | 'signal' | 'outbox'>,
  act: () => Result,
): Promise<Result> {
  const network = networkOf(call);
  const compute = (limit: TimeLimit) => {
    lengthenOtherRests(network);
    const startMs = performance.now();
    try {
      return withTimeLimit(limit, () => call.outbox.attempt(() => inTransaction(call.db, act)));
    } finally {
      noteUse(network, performance.now() - startMs);
    }
  };
  const computeFully = () => {
    try {
      return compute(fullLimit);
    } catch (failure) {
      throw failure instanceof TimeLimitError ? tooLong : failure;
    }
  };
  if (restMsOf(network) <= 0) return computeFully();
  await pauseAfterLong();
  try {
    return compute(shortLimit);
  } catch (failure) {
    if (!(failure instanceof TimeLimitError)) throw failure;
  }
  return runInQueue(`long requests of ${network}`, async () => {
    await waitForRest(network, call.signal);
    return computeFully();
  });
}

/** Waits until the network has rested. Throws if the client gives up. */
async function waitForRest(network: string, signal: AbortSignal) {
  do {
    await sleep(Math.max(0, restMsOf(network)), undefined, { signal }).catch(() => {
      throw refuse.unavailable('Ninguém espera mais por esta resposta.');
    });
    await pauseAfterLong();
    // The rest may have become longer meanwhile.
  } while (restMsOf(network) > 0);
}

/**
 * Waits until the server has been idle for a millisecond since the latest long request. By then, it has answered the
 * requests that had arrived during that one. A server that is never idle goes on after `maxPauseMs`.
 */
async function pauseAfterLong() {
  while (idleMs() < lastEnd.idleMs + 1 && freeMs() < lastEnd.freeMs + maxPauseMs) {
    await sleep(1);
  }
}

/**
 * Returns the current time without the time of long requests, in milliseconds. These don't count as a rest, because the
 * server answers nobody meanwhile.
 */
const freeMs = () => performance.now() - longRequestsMs;

/** Returns for how many milliseconds the server has had nothing to do so far. */
const idleMs = () => performance.eventLoopUtilization().idle;

/** Returns for how many milliseconds the network still has to rest. Zero or less: it needn't rest. */
function restMsOf(network: string): number {
  const rest = rests.get(network);
  if (!rest) return 0;
  const { fullMs, freeSince, idleSince, isShared } = rest;
  const leftMs = freeSince + fullMs - freeMs();
  return isShared ? leftMs : Math.min(leftMs, idleSince + fullMs * alonePart - idleMs());
}

/** Makes the rests of all other networks long, since this network needs the server too. Deletes those that are over. */
function lengthenOtherRests(network: string) {
  for (const [other, rest] of rests) {
    if (rest.freeSince + rest.fullMs < freeMs()) rests.delete(other);
    else if (other !== network) rest.isShared = true;
  }
}

/** Begins the network's rest if it has used the server for long. */
function noteUse(network: string, usedMs: number) {
  if (usedMs < shortLimit.maxMs) return;
  longRequestsMs += usedMs;
  lastEnd = { freeMs: freeMs(), idleMs: idleMs() };
  // This was the short attempt of a request that has to wait. It doesn't change the rest for which the request waits.
  if (restMsOf(network) > 0) return;
  rests.delete(network);
  rests.set(network, {
    fullMs: Math.min(usedMs, fullLimit.maxMs),
    freeSince: freeMs(),
    idleSince: idleMs(),
    // Other networks that are resting probably need the server again.
    isShared: rests.size > 0,
  });
}
