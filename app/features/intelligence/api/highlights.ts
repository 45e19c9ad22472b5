import { useQuery } from '@tanstack/react-query';
import type { IntelligenceHighlights } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

const most = 3;

/** Loads up to three findings about the shop. Errors aren't shown, because pages are complete without the findings. */
export function useHighlights(enabled = true) {
  return useQuery({
    queryKey: ['dashboard', 'highlights'],
    queryFn: ({ signal }) =>
      api.get<IntelligenceHighlights>('/intelligence/highlights', {}, { signal, silent: true }),
    select: ({ items }) => items.filter(({ text }) => text).slice(0, most),
    staleTime: 5 * 60_000,
    refetchInterval: ({ state }) => (state.data?.mayBeOutdated ? 60_000 : false),
    retry: false,
    enabled,
  });
}
