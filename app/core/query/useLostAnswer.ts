import { hashKey, type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';
import { foundBooked } from '../api/bookOnce.ts';
import { isRefusal } from '../api/errors.ts';

const lookAgainMs = 5_000;

interface Write {
  isPending: boolean;
  error: Error | null;
  reset: () => void;
}

/**
 * For writes that move money or goods. True from the moment an answer got lost until the record that tells
 * the outcome has been read again: nobody should press the button meanwhile. It is read until that works.
 * `isBooked` compares it with what it was when the write was sent. `finish` ends what turns out to be done.
 * Then the write's failure is forgotten.
 */
export function useLostAnswer<Fresh>(
  { isPending, error, reset }: Write,
  record: QueryKey,
  isBooked: (record: Fresh, before: Fresh | undefined) => boolean,
  finish?: (record: Fresh) => void,
): boolean {
  const cache = useQueryClient();
  // A write whose outcome is unknown marks what it may have changed.
  const isOutdated = useSyncExternalStore(
    (notify) => cache.getQueryCache().subscribe(notify),
    () => cache.getQueryState(record)?.isInvalidated ?? false,
  );
  const isLost = isUnsure(error) && isOutdated;

  const hash = hashKey(record);
  useEffect(() => {
    if (!isLost) return;
    const isRecord = ({ queryHash }: { queryHash: string }) => queryHash === hash;
    const timer = setInterval(
      () => void cache.refetchQueries({ predicate: isRecord }, { cancelRefetch: false }),
      lookAgainMs,
    );
    return () => clearInterval(timer);
  }, [isLost, cache, hash]);

  const before = useRef<Fresh>(undefined);
  const keepRecord = useEffectEvent(() => {
    before.current = cache.getQueryData<Fresh>(record);
  });
  useEffect(() => {
    if (isPending) keepRecord();
  }, [isPending]);

  // It may have been read again before the failure could even be drawn.
  const isKnown = isUnsure(error) && !isOutdated;
  const tell = useEffectEvent(() => {
    const fresh = cache.getQueryData<Fresh>(record);
    if (!fresh) return;
    if (isBooked(fresh, before.current)) {
      foundBooked(error);
      finish?.(fresh);
    }
    reset();
  });
  useEffect(() => {
    if (isKnown) tell();
  }, [isKnown]);

  return isLost;
}

const isUnsure = (error: Error | null) => error !== null && !isRefusal(error);

/** What a write was sent with, for as long as nobody knows whether it has arrived. */
export function unsettled<Sent>({
  isPending,
  error,
  variables,
}: Pick<Write, 'isPending' | 'error'> & { variables: Sent | undefined }) {
  return isPending || isUnsure(error) ? variables : undefined;
}

/** The records of a list that were not in it before. None, where nobody has read it before. */
export function addedTo<Item extends { id: string }>(
  list: Item[],
  before: Item[] | undefined,
): Item[] {
  if (!before) return [];
  const known = new Set(before.map(({ id }) => id));
  return list.filter(({ id }) => !known.has(id));
}
