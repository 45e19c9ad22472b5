import { useMutation, useQuery } from '@tanstack/react-query';
import type { TeamMember, TeamMemberChange, TeamPerson } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { teamKeys } from './keys.ts';

/** Loads all members of the store, including those whose access is disabled. */
export function useTeamMembers(enabled = true) {
  return useQuery({
    queryKey: teamKeys.members,
    queryFn: ({ signal }) => api.get<TeamMember[]>('/team/members', {}, { signal }),
    enabled,
  });
}

/** Loads all current and former members, for filters by person. */
export function useTeamPeople(enabled = true) {
  return useQuery({
    queryKey: teamKeys.people,
    queryFn: ({ signal }) => api.get<TeamPerson[]>('/team/people', {}, { signal }),
    staleTime: 5 * 60_000,
    enabled,
  });
}

/** Returns the cache key and the update that replaces this member in the cached list. */
const memberRecord = (member: TeamMember) =>
  [
    teamKeys.members,
    (team?: TeamMember[]) => team?.map((each) => (each.id === member.id ? member : each)),
  ] as const;

/**
 * Returns a mutation that changes a member. `changesOn` receives the member as stored now and returns the changes.
 * Permissions are sent as a complete list, which has to include what others have changed in the meantime.
 */
export function useChangeMember(id: string) {
  return useMutation({
    mutationFn: (changesOn: (stored: TeamMember | undefined) => TeamMemberChange) =>
      saveMerged('/team/members', (team: TeamMember[], seen) => {
        const stored = team.find((member) => member.id === id);
        return api.patch<TeamMember>(apiPath`/team/members/${id}`, changesOn(stored), { seen });
      }),
    meta: { changes: changedBy.team, record: memberRecord },
  });
}

export function useRemoveMember(id: string) {
  return useMutation({
    mutationFn: () => api.del<void>(apiPath`/team/members/${id}`),
    meta: { changes: changedBy.team },
  });
}
