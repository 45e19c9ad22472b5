import { useState } from 'react';

/**
 * Returns the record, or the value, that the user's decision is based on. Name it in `seen` when the write is sent.
 *
 * `hasBegun`: whether the user has typed or chosen what the write sends. Until then, the record may change on the
 * screen, so the current one is returned. From then on, the record stays as the user saw it at the first input.
 */
export function useSeenValues<Seen>(current: Seen, hasBegun: boolean): Seen {
  const [atFirstInput, setAtFirstInput] = useState<{ seen: Seen } | null>(null);
  if (hasBegun && !atFirstInput) setAtFirstInput({ seen: current });
  if (!hasBegun && atFirstInput) setAtFirstInput(null);
  return hasBegun && atFirstInput ? atFirstInput.seen : current;
}
