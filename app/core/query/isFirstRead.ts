import type { UseQueryResult } from '@tanstack/react-query';

/**
 * Tells whether a query is loading for the first time. False after a failure, even while the query is loading again.
 */
export const isFirstRead = ({
  isFetched,
  fetchStatus,
}: Pick<UseQueryResult, 'isFetched' | 'fetchStatus'>): boolean =>
  !isFetched && fetchStatus === 'fetching';
