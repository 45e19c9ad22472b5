import { normalizeSearch, roleLabels, type TeamInvite, type TeamMember } from '@torvi/contracts';

/** Returns the members whose name, e-mail address or role contains the search text. */
export function findMembers(members: readonly TeamMember[], search: string): TeamMember[] {
  const wanted = normalizeSearch(search);
  return members.filter(({ name, email, role }) =>
    normalizeSearch(`${name} ${email} ${roleLabels[role]}`).includes(wanted),
  );
}

export function findInvites(invites: readonly TeamInvite[], search: string): TeamInvite[] {
  const wanted = normalizeSearch(search);
  return invites.filter(({ email }) => normalizeSearch(email).includes(wanted));
}
