import { changedMeanwhileCode, type SeenValues } from '@torvi/contracts';
import { ApiError } from './errors.ts';

/** Latest refusal of a write because of changed values: those that the user saw, and the current ones. */
let refused: { seen: string; now: string } | undefined;

/** Returns the values as JSON. Undefined becomes null, because JSON would leave it out. */
const toJson = (values: unknown) => JSON.stringify(values, (_, value) => value ?? null);

/**
 * Returns the values to send. If the server has just refused a write because these values have changed, returns the
 * current ones. So the user can repeat the write, even if the screen still shows the old values.
 */
export function seenValuesToSend(values: SeenValues): SeenValues {
  const seen = toJson(values);
  return JSON.parse(refused?.seen === seen ? refused.now : seen);
}

/** Notes whether the server refuses a write because these values have changed. */
export function noteOutcome(values: SeenValues, answer: Promise<unknown>) {
  answer.then(
    () => {
      refused = undefined;
    },
    (failure: unknown) => {
      if (!isChangedMeanwhile(failure)) return;
      refused = { seen: toJson(values), now: toJson(failure.details?.['seen']) };
    },
  );
}

/** Tells whether the server refused a write because values have changed that the user saw. */
export const isChangedMeanwhile = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.code === changedMeanwhileCode;
