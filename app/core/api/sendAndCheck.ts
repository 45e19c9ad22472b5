import { deepEqual } from '../browser/deepEqual.ts';
import { foundBooked } from './bookOnce.ts';
import { ApiError, isRefusal } from './errors.ts';

/**
 * Sends a write. When its answer gets lost, `check` looks whether it has arrived all the same, and answers in its
 * place: nobody is asked to try again what is done.
 */
export async function sendAndCheck<Answer>(
  send: () => Promise<Answer>,
  check: () => Promise<Answer | undefined>,
): Promise<Answer> {
  try {
    return await send();
  } catch (failure) {
    if (!(failure instanceof ApiError) || isRefusal(failure)) throw failure;
    const answer = await check().catch(() => undefined);
    if (answer === undefined) throw failure;
    foundBooked(failure);
    return answer;
  }
}

/** Whether every field of the changes is in the record as they have it. */
export const holds = (record: object, changes: object) =>
  deepEqual({ ...record, ...changes }, record);
