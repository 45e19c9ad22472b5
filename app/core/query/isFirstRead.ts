import type { UseQueryResult } from '@tanstack/react-query';

/** Tells whether a query is loading for the first time. After a first failure, further attempts don't count. */
export const isFirstRead = ({
  isFetched,
  fetchStatus,
}: Pick<UseQueryResult, 'isFetched' | 'fetchStatus'>): boolean =>
  !isFetched && fetchStatus === 'fetching';
