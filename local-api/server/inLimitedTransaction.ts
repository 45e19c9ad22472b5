import { setTimeout as sleep } from 'node:timers/promises';
import { networkOf } from '../accounts/rateLimits.ts';
import { inTransaction } from '../database/database.ts';
import {
  processorMs,
  type TimeLimit,
  TimeLimitError,
  withTimeLimit,
} from '../database/timeLimit.ts';
import type { Call } from './call.ts';
import { refuse } from './refusal.ts';

/** Limit of each request. Each record of a stock count needs 0.3 ms on a fast server, and 1.5 ms on a slow one. */
const fullLimit: TimeLimit = { maxMs: 10_000, msPerRecord: 2 };
/** Limit of the attempt that a request has while its network rests. Requests that need more time are long. */
const shortLimit: TimeLimit = { maxMs: 200, msPerRecord: 0 };
/**
 * Processor time that the long requests of a network may use without a rest. Lower than that of `fullLimit`, so that the server
 * always answers others between two requests of that length.
 */
const maxMsWithoutRest = 8_000;
/** Length of the rest after that, as a multiple of the processor time. */
const restFactor = 4;

/**
 * Time (`performance.now()`) by network at which the network has rested for all its long requests. The next long one
 * waits only while this time is more than `restFactor * maxMsWithoutRest` away.
 */
const restedAt = new Map<string, number>();

/** Refusal of a request that has computed for too long. The same request would be refused again. */
export const tooLong = refuse.unprocessable(
  'Isto é demais para uma vez só, e nada foi salvo. Divida em partes menores e tente de novo.',
);

/**
 * Runs `act` in a transaction. All other requests wait meanwhile, so `act` is refused after 10 seconds of computing.
 *
 * If the long requests of a network have used too much time, its next long ones wait before they are carried out. The
 * server answers all other requests in the meantime. `act` then runs twice, because only the first attempt shows that
 * it takes long.
 */
export async function inLimitedTransaction<Result>(
  call: Pick<Call, 'db' | 'client' | 'signal' | 'outbox'>,
  act: () => Result,
): Promise<Result> {
  const network = networkOf(call);
  const compute = (limit: TimeLimit) => {
    const startMs = processorMs();
    try {
      return withTimeLimit(limit, () => call.outbox.attempt(() => inTransaction(call.db, act)));
    } finally {
      noteUse(network, processorMs() - startMs);
    }
  };
  try {
    if (waitOf(network) > 0) return compute(shortLimit);
  } catch (failure) {
    if (!(failure instanceof TimeLimitError)) throw failure;
    await rest(network, call.signal);
  }
  try {
    return compute(fullLimit);
  } catch (failure) {
    throw failure instanceof TimeLimitError ? tooLong : failure;
  }
}

/** Waits until the network has rested. Throws if the client gives up. */
async function rest(network: string, signal: AbortSignal) {
  // Checks again after each pause, because another request of the network may have begun first.
  for (let waitMs = waitOf(network); waitMs > 0; waitMs = waitOf(network)) {
    await sleep(waitMs, undefined, { signal }).catch(() => {
      throw refuse.unavailable('Ninguém espera mais por esta resposta.');
    });
  }
}

/** Returns how many milliseconds the long requests of a network have to wait. Zero or less: they needn't wait. */
const waitOf = (network: string) =>
  (restedAt.get(network) ?? 0) - performance.now() - restFactor * maxMsWithoutRest;

function noteUse(network: string, usedMs: number) {
  if (usedMs < shortLimit.maxMs) return;
  const startMs = performance.now() - usedMs;
  for (const [other, time] of restedAt) if (time < startMs) restedAt.delete(other);
  // The time of computing isn't a rest, so it is added, too.
  restedAt.set(network, (restedAt.get(network) ?? startMs) + (1 + restFactor) * usedMs);
}
