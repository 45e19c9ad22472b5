import { queryOptions, useQuery } from '@tanstack/react-query';
import type { TeamSeller } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { keptOnDevice } from '#core/query/queryClient.ts';
import { teamKeys } from './keys.ts';

/** Loads the members who can be credited with a sale. Kept on the device for sales made offline. */
export const teamSellersQuery = queryOptions({
  queryKey: teamKeys.sellers,
  queryFn: () => api.get<TeamSeller[]>('/team/sellers'),
  staleTime: 5 * 60_000,
  ...keptOnDevice,
});

export const useTeamSellers = (enabled = true) => useQuery({ ...teamSellersQuery, enabled });
