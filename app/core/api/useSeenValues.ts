import { useState } from 'react';
import { deepEqual } from '../browser/deepEqual.ts';

/**
 * Returns the record, or the value, that the user's decision is based on: the one that was on the screen at the latest
 * input. Name it in `seen` when the write is sent.
 *
 * `input`: what the user has typed or chosen for this write, and nothing that comes from the record. Null or undefined:
 * nothing yet, so the current record is returned.
 */
export function useSeenValues<Shown>(current: Shown, input: unknown): Shown {
  const [latest, setLatest] = useState({ input, shown: current });
  if (!deepEqual(input, latest.input)) setLatest({ input, shown: current });
  return input == null ? current : latest.shown;
}
