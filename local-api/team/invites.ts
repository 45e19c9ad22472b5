import {
  type AssignableRole,
  hasAllPermissions,
  type NewTeamInvite,
  objectionTo,
  permissionsOf,
  type TeamAccess,
  type TeamInvite,
} from '@torvi/contracts';
import { createLink, links, type StoredLink } from '../accounts/links.ts';
import { mailInvite } from '../accounts/mails.ts';
import { members, type StoredMember } from '../accounts/members.ts';
import { hashToken } from '../accounts/passwords.ts';
import { userWithEmail } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { demandMayManageRole } from './memberAccess.ts';

type StoredInvite = StoredLink<'invite'>;

/** Returns the invitations that are still valid, the latest first. */
export function openInvites(db: Db, companyId: string): StoredInvite[] {
  return links
    .find(db, { companyId, kind: 'invite' }, { order: '-position' })
    .filter((link) => link.kind === 'invite')
    .filter(({ expiresAt }) => Date.parse(expiresAt) > Date.now());
}

export function inviteRecord(invite: StoredInvite): TeamInvite {
  const { id, email, role, maxDiscountPercent, expiresAt } = invite;
  return { id, email, role, permissions: permissionsOf(invite), maxDiscountPercent, expiresAt };
}

type Invitation = TeamAccess<AssignableRole> & Pick<StoredInvite, 'email' | 'maxDiscountPercent'>;

/** Sends an invitation by e-mail. It replaces an earlier one to the same address. */
export function sendInvite(
  call: Call,
  manager: StoredMember,
  invitation: Invitation,
): NewTeamInvite {
  const { companyId, userId: inviterId } = manager;
  demandNewcomer(call, invitation.email);
  const objection = objectionTo(invitation, manager);
  if (objection) throw refuse.forbidden(objection);

  for (const earlier of openInvites(call.db, companyId)) {
    if (earlier.email !== invitation.email) continue;
    demandMayManageRole(manager, earlier);
    links.remove(call.db, earlier.id);
  }
  const token = createLink(call.db, 'invite', { ...invitation, companyId, inviterId });
  const inviteUrl = mailInvite(call, invitation.email, token);
  const invite = links.get(call.db, hashToken(token)) as StoredInvite;
  return { ...inviteRecord(invite), inviteUrl };
}

/**
 * Refuses to invite somebody who is already in the team, even if their access is disabled. Their permissions are
 * changed in the team's settings instead.
 */
function demandNewcomer({ db, storeId }: Call, email: string) {
  const userId = userWithEmail(db, email)?.id;
  const member = userId && members.first(db, { userId, companyId: storeId });
  if (!member || member.removedAt) return;
  const message = member.isActive
    ? 'Esta pessoa já faz parte da equipe.'
    : 'Esta pessoa já faz parte da equipe, mas está com o acesso desativado. Reative o acesso dela.';
  throw refuse.conflict(message, { fields: { email: message } });
}

/**
 * Deletes a member's open invitations if the member may no longer give the offered permissions. Otherwise, members who
 * lost permissions could regain them by accepting an invitation that they sent to themselves.
 */
export function withdrawUnpermittedInvites(db: Db, sender: StoredMember) {
  const mayInvite = sender.isActive && hasAllPermissions(permissionsOf(sender), 'users.manage');
  for (const invite of openInvites(db, sender.companyId)) {
    if (invite.inviterId !== sender.userId) continue;
    if (!mayInvite || objectionTo(invite, sender)) links.remove(db, invite.id);
  }
}
