import { changedMeanwhileCode, type SeenValues } from '@torvi/contracts';
import { leaveSignal } from '@torvi/ui';
import { ApiError } from './errors.ts';

interface ChangedValues {
  seen: string;
  now: string;
  /** `performance.now()` when the server refused the write. */
  at: number;
  /** Signal that aborts when the user leaves the page or sheet. */
  left: AbortSignal;
}

/** Latest refusal of a write because of changed values: those that the user saw, and the current ones. */
let refused: ChangedValues | undefined;

/** Time in milliseconds that users need to read the refusal. A press before that is the second tap of a double tap. */
const readingMs = 1_000;

/** Returns the values as JSON. Undefined becomes null, because JSON would leave it out. */
const toJson = (values: unknown) => JSON.stringify(values, (_, value) => value ?? null);

/**
 * Returns the values to send. If the server has just refused a write because these values have changed, returns the
 * current ones. So the user can repeat the write, even if the screen still shows the old values.
 */
export function seenValuesToSend(values: SeenValues): SeenValues {
  const seen = toJson(values);
  return JSON.parse(refused && isRepeated(refused, seen) ? refused.now : seen);
}

const isRepeated = ({ seen, at, left }: ChangedValues, seenNow: string) =>
  seen === seenNow && !left.aborted && performance.now() > at + readingMs;

/** Notes whether the server refuses a write because these values have changed. */
export function noteOutcome(values: SeenValues, answer: Promise<unknown>) {
  answer.then(
    () => {
      refused = undefined;
    },
    (failure: unknown) => {
      if (!isChangedMeanwhile(failure)) return;
      refused = {
        seen: toJson(values),
        now: toJson(failure.details?.['seen']),
        at: performance.now(),
        left: leaveSignal(),
      };
    },
  );
}

/** Tells whether the server refused a write because values have changed that the user saw. */
export const isChangedMeanwhile = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.code === changedMeanwhileCode;
