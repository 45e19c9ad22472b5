import { changedMeanwhileCode, type SeenValues } from '@torvi/contracts';
import { leaveSignal } from '@torvi/ui';
import { deepEqual } from '../browser/deepEqual.ts';
import { ApiError } from './errors.ts';

interface RefusedValues {
  /** Values that the user saw. */
  seen: SeenValues;
  /** Values at the time of the refusal. */
  now: SeenValues;
  /** `performance.now()` when the server refused the write. */
  at: number;
  /** Signal that aborts when the user leaves the page or sheet. */
  left: AbortSignal;
}

/** Latest refusal of a write because of changed values. */
let refused: RefusedValues | undefined;

/** Time in milliseconds that users need to read the refusal. A press before that is the second tap of a double tap. */
const readingMs = 1_000;

/** Returns a copy without undefined values, which JSON would leave out. They become null. */
const asJson = <Values>(values: Values): Values =>
  JSON.parse(JSON.stringify(values, (_, value) => value ?? null));

/**
 * Returns the values to send. If the server has just refused a write because some of these values have changed, the
 * current ones replace them. So the user can repeat the write, even if the screen still shows the old values.
 */
export function seenValuesToSend(values: SeenValues): SeenValues {
  const seen = asJson(values);
  if (!refused || refused.left.aborted || performance.now() < refused.at + readingMs) return seen;
  for (const [path, before] of Object.entries(refused.seen)) {
    const named = seen[path] ?? {};
    for (const name in before) {
      if (name in named && deepEqual(named[name], before[name]))
        named[name] = refused.now[path]?.[name];
    }
  }
  return seen;
}

/** Notes whether the server refuses a write because these values have changed. */
export function noteOutcome(values: SeenValues, answer: Promise<unknown>) {
  answer.then(
    () => {
      refused = undefined;
    },
    (failure: unknown) => {
      if (!isChangedMeanwhile(failure)) return;
      refused = {
        seen: asJson(values),
        now: valuesNow(failure),
        at: performance.now(),
        left: leaveSignal(),
      };
    },
  );
}

/** Returns the current values that the server has sent with its refusal. */
export const valuesNow = ({ details }: ApiError) => (details?.['seen'] ?? {}) as SeenValues;

/** Tells whether the server refused a write because values have changed that the user saw. */
export const isChangedMeanwhile = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.code === changedMeanwhileCode;
