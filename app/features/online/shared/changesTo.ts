import { deepEqual } from '#core/browser/deepEqual.ts';

/** The fields that differ from what is saved. */
export function changesTo<Values extends object>(saved: Values, values: Values): Partial<Values> {
  const result: Partial<Values> = {};
  for (const name in values) {
    if (!deepEqual(values[name], saved[name])) result[name] = values[name];
  }
  return result;
}
