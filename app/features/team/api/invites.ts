import { useMutation, useQuery } from '@tanstack/react-query';
import type { NewTeamInvite, TeamInvite, TeamInviteInput } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { teamKeys } from './keys.ts';

/** The server tells a link once. Those of this visit are remembered, by invitation, until the app is loaded anew. */
const links = new Map<string, string>();

export const inviteLinkOf = ({ id }: TeamInvite) => links.get(id);

/** The invitations that nobody has accepted yet. */
export function useTeamInvites(enabled = true) {
  return useQuery({
    queryKey: teamKeys.invites,
    queryFn: ({ signal }) => api.get<TeamInvite[]>('/team/invites', {}, { signal }),
    enabled,
  });
}

/** An address has one invitation at a time: a new one stands where the earlier one was. */
const inviteRecord = (invite: NewTeamInvite) =>
  [
    teamKeys.invites,
    (open: TeamInvite[] = []) => [invite, ...open.filter(({ email }) => email !== invite.email)],
  ] as const;

/** Whoever sends the invitation shows the failure. */
export function useSendInvite() {
  return useMutation({
    mutationFn: (invite: TeamInviteInput) => api.post<NewTeamInvite>('/team/invites', invite),
    onSuccess: ({ id, inviteUrl }) => void links.set(id, inviteUrl),
    meta: { silent: true, changes: changedBy.team, record: inviteRecord },
  });
}

export function useCancelInvite() {
  return useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/team/invites/${id}`),
    meta: { changes: changedBy.team },
  });
}
