import { deepEqual } from '../browser/deepEqual.ts';
import { mergeThreeWay } from './mergeThreeWay.ts';

/**
 * Returns only the fields of a request that differ from the saved record. The other fields aren't sent, because
 * somebody else may have changed them meanwhile.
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
 * Merges the user's changes since `saved` into the latest record, `stored`. Returns only the fields that differ from
 * `stored`.
 */
export const changesSince = <Request extends object>(
  mine: Request,
  saved: Request,
  stored: Request,
): Partial<Request> => changesOf(mergeThreeWay(mine, saved, stored), stored);
