/*
 * Lists the user's sessions and ends one of them or all the others. Both mutations carry the same
 * `changedBy.devices` mark and show no message, so feedback is left to the component that calls
 * them.
 */
import { useMutation, useQuery } from '@tanstack/react-query';
import type { DeviceSession } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';

/** Loads the sessions in which the user is signed in, this device's included. */
export function useDevices() {
  return useQuery({
    queryKey: ['auth', 'sessions'],
    // Passing `signal` on lets React Query abort the request when the query is cancelled.
    queryFn: ({ signal }) => api.get<DeviceSession[]>('/auth/sessions', {}, { signal }),
  });
}

export function useSignOutDevice() {
  return useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/auth/sessions/${id}`),
    meta: { changes: changedBy.devices },
  });
}

export function useSignOutOthers() {
  return useMutation({
    mutationFn: () => api.post<{ count: number }>('/auth/sessions/revoke-others'),
    meta: { changes: changedBy.devices },
  });
}
