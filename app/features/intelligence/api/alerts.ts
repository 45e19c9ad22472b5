import { useQuery } from '@tanstack/react-query';
import type { IntelligenceAlert } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

/**
 * Loads problems that need attention, such as low stock or overdue bills, and again every two minutes. Callers have to
 * show errors themselves.
 */
export function useAlerts() {
  return useQuery({
    queryKey: ['dashboard', 'alerts'],
    queryFn: ({ signal }) =>
      api.get<{ items: IntelligenceAlert[] }>('/intelligence/alerts', {}, { signal, silent: true }),
    select: ({ items }) => items,
    staleTime: 60_000,
    refetchInterval: 120_000,
    retry: false,
  });
}
