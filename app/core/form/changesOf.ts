import { deepEqual } from '../browser/deepEqual.ts';
import { mergeThreeWay } from './mergeThreeWay.ts';

/** What a request changes in the saved record, and nothing else: somebody may be at work on the rest. */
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

/** What `mine` has changed since it was `saved`, brought together with what others have `stored` until now. */
export const changesSince = <Request extends object>(
  mine: Request,
  saved: Request,
  stored: Request,
): Partial<Request> => changesOf(mergeThreeWay(mine, saved, stored), stored);
