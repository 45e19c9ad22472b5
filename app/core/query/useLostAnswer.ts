import { hashKey, type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';
import { isRefusal } from '../api/errors.ts';

const lookAgainMs = 5_000;

/**
 * For writes that move money or goods. True from the moment an answer got lost until the record that tells
 * the outcome has been read again: nobody should press the button meanwhile. It is read until that works, and
 * handed to `whenRead`, which ends what turns out to be done.
 */
export function useLostAnswer<Fresh>(
  { error }: { error: Error | null },
  record: QueryKey,
  whenRead: (record: Fresh) => void,
): boolean {
  const cache = useQueryClient();
  // A write whose outcome is unknown marks what it may have changed.
  const isOutdated = useSyncExternalStore(
    (notify) => cache.getQueryCache().subscribe(notify),
    () => cache.getQueryState(record)?.isInvalidated ?? false,
  );
  const isLost = error !== null && !isRefusal(error) && isOutdated;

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

  const wasLost = useRef(false);
  const tell = useEffectEvent(() => {
    const fresh = cache.getQueryData<Fresh>(record);
    if (fresh) whenRead(fresh);
  });
  useEffect(() => {
    if (wasLost.current && !isLost && error) tell();
    wasLost.current = isLost;
  }, [isLost, error]);

  return isLost;
}
