import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { NewTeamInvite, TeamInvite, TeamInviteInput } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { teamKeys } from './keys.ts';

/**
 * Invitation links by invitation id. The server returns a link only when the invitation is sent, so links are kept here
 * until the app is reloaded.
 */
const links = new Map<string, string>();

export const inviteLinkIfKnown = ({ id }: TeamInvite) => links.get(id);

/** Loads the invitations that nobody has accepted yet. */
export function useTeamInvites(enabled = true) {
  return useQuery({
    queryKey: teamKeys.invites,
    queryFn: ({ signal }) => api.get<TeamInvite[]>('/team/invites', {}, { signal }),
    enabled,
  });
}

export function useSendInvite() {
  const cache = useQueryClient();
  return useMutation({
    mutationFn: (invite: TeamInviteInput) => api.post<NewTeamInvite>('/team/invites', invite),
    onSuccess(invite) {
      links.set(invite.id, invite.inviteUrl);
      // A new invitation replaces an earlier one to the same e-mail address. The cached list is updated at once,
      // because the earlier invitation no longer works.
      cache.setQueryData<TeamInvite[]>(teamKeys.invites, (open) =>
        open?.map((each) => (each.email === invite.email ? invite : each)),
      );
    },
    meta: { changes: changedBy.team },
  });
}

export function useCancelInvite() {
  return useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/team/invites/${id}`),
    meta: { changes: changedBy.team },
  });
}
