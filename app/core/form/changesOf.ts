import { deepEqual } from '../browser/deepEqual.ts';
import { mergeThreeWay } from './mergeThreeWay.ts';

/**
 * Returns the members of a request that differ from the saved record. Only these are sent, so that changes by others to
 * the rest of the record stay.
 */
export function changesOf<Request extends object>(
  request: Request,
  saved: { [Name in keyof Request]?: unknown },
): Partial<Request> {
  const changes: Partial<Request> = {};
  for (const name in request) {
    if (!deepEqual(request[name], saved[name])) changes[name] = request[name];
  }
  return changes;
}

/**
 * Merges the user's changes since `saved` into the record that is `stored` now. Returns only the members that differ
 * from `stored`.
 */
export const changesSince = <Request extends object>(
  mine: Request,
  saved: Request,
  stored: Request,
): Partial<Request> => changesOf(mergeThreeWay(mine, saved, stored), stored);
