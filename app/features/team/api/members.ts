import { useMutation, useQuery } from '@tanstack/react-query';
import type { TeamMember, TeamMemberChange } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { teamKeys } from './keys.ts';

/** Everyone in the store, those whose access rests included. */
export function useTeamMembers(enabled = true) {
  return useQuery({
    queryKey: teamKeys.members,
    queryFn: ({ signal }) => api.get<TeamMember[]>('/team/members', {}, { signal }),
    enabled,
  });
}

/** For answers that are a member as they are now. */
const memberRecord = (member: TeamMember) =>
  [
    teamKeys.members,
    (team?: TeamMember[]) => team?.map((each) => (each.id === member.id ? member : each)),
  ] as const;

export function useMemberMutations(id: string) {
  const { refresh } = useAuth();
  const onSuccess = () => void refresh();
  const update = useMutation({
    mutationFn: (change: TeamMemberChange) =>
      api.patch<TeamMember>(apiPath`/team/members/${id}`, change),
    onSuccess,
    meta: { changes: changedBy.team, record: memberRecord },
  });
  const remove = useMutation({
    mutationFn: () => api.del<void>(apiPath`/team/members/${id}`),
    onSuccess,
    meta: { changes: changedBy.team },
  });
  return { update, remove };
}
