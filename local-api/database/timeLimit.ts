/** Error that ends a request which has computed for too long. None of its changes are saved. */
export class TimeLimitError extends Error {}

export interface TimeLimit {
  /** Processor time that the request may use, in milliseconds. */
  maxMs: number;
  /** Additional milliseconds for each record that is passed to `addTimeForRecord`. */
  msPerRecord: number;
}

interface RunningLimit extends TimeLimit {
  /** Ids of the records for which time was added. */
  recordIds: Set<string>;
  /** Time on the clock and processor time at the start of the request, in milliseconds. */
  clockMs: number;
  processorMs: number;
}

/** Limit of the request that is computing now. Undefined: the server does other work, which has no limit. */
let current: RunningLimit | undefined;

/** Runs `act`. As soon as it has used the processor time of the limit, `checkTimeLimit` throws in it. */
export function withTimeLimit<Result>(limit: TimeLimit, act: () => Result): Result {
  current = {
    ...limit,
    recordIds: new Set(),
    clockMs: performance.now(),
    processorMs: processorMs(),
  };
  try {
    return act();
  } finally {
    current = undefined;
  }
}

/**
 * Throws if the current request has computed for too long. Does nothing outside of a request. Each database query calls
 * it, so only loops that compute for long without queries have to call it themselves.
 */
export function checkTimeLimit(): void {
  // The clock is compared first, because reading the processor time takes longer.
  if (!current || performance.now() - current.clockMs < current.maxMs) return;
  // The clock alone doesn't decide, because the computer may have slept or been busy with other programs.
  if (processorMs() - current.processorMs >= current.maxMs) throw new TimeLimitError();
}

/**
 * Gives the current request more time for a record that it changes. Only for work that users can't divide into smaller
 * requests, such as applying a stock count. Does nothing if the request has already got time for this record.
 */
export function addTimeForRecord(id: string): void {
  if (!current || current.recordIds.has(id)) return;
  current.recordIds.add(id);
  current.maxMs += current.msPerRecord;
}

/** Returns the processor time that this process has used so far, in milliseconds. */
function processorMs(): number {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1000;
}
