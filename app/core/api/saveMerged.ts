import { fingerprintOf, type SeenValues } from '@torvi/contracts';
import { api } from './client.ts';
import { shownOnScreen } from './errors.ts';
import { isChangedMeanwhile } from './seenValues.ts';

/** Number of attempts to save a record that others keep changing. */
const maxTries = 5;

/**
 * Changes a record of which a list or another large part is always sent as a whole. `save` merges the user's changes
 * into the stored record, and sends them with `seen`. If somebody else changes the record before they arrive, `save` is
 * called again with the new record.
 */
export async function saveMerged<Stored, Answer>(
  path: string,
  save: (stored: Stored, seen: SeenValues) => Promise<Answer>,
): Promise<Answer> {
  for (let tries = 1; ; tries++) {
    const stored = await api.getForSave<Stored>(path);
    try {
      return await save(stored, { [path]: { '*': fingerprintOf(stored) } });
    } catch (failure) {
      if (tries === maxTries || !isChangedMeanwhile(failure)) throw failure;
      shownOnScreen.add(failure);
    }
  }
}
