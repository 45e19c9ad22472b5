import type { UseQueryResult } from '@tanstack/react-query';

/** Its first answer is on its way. A failure is an answer too: what is on screen then stays while it is asked again. */
export const isFirstRead = ({
  isFetched,
  fetchStatus,
}: Pick<UseQueryResult, 'isFetched' | 'fetchStatus'>): boolean =>
  !isFetched && fetchStatus === 'fetching';
