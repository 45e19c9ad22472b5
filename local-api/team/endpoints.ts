import {
  objectionTo,
  permissionsOf,
  type TeamMember,
  type TeamPerson,
  type TeamSeller,
  teamInviteSchema,
  teamMemberChangeSchema,
} from '@torvi/contracts';
import { links } from '../accounts/links.ts';
import { maySell, members, putMember, type StoredMember } from '../accounts/members.ts';
import { users } from '../accounts/users.ts';
import { auditLog } from '../audit/auditLog.ts';
import { log } from '../audit/logRequest.ts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { byName } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { inviteRecord, openInvites, sendInvite, withdrawUnpermittedInvites } from './invites.ts';
import { demandMayManageRole, requireValidAccess } from './memberAccess.ts';

const access = 'users.manage';

export const teamEndpoints = [
  endpoint('GET /team/sellers', {}, ({ db, storeId, member }): TeamSeller[] =>
    members
      .find(db, { companyId: storeId })
      .filter((each) => each.id === member.id || (each.isActive && maySell(each)))
      .map(({ userId, role }) => ({ userId, name: users.get(db, userId)?.name ?? '', role }))
      .sort(byName),
  ),

  endpoint(
    'GET /team/people',
    { access: { anyOf: ['audit.view', 'sales.view_all'] } },
    ({ db, storeId }): TeamPerson[] =>
      members
        .find(db, { companyId: storeId })
        .map((member) => ({ userId: member.userId, name: nameInStore(db, member) }))
        .sort(byName),
  ),

  endpoint('GET /team/members', { access, maxSeen: 1 }, (call) =>
    members
      .find(call.db, { companyId: call.storeId })
      .filter(({ removedAt }) => !removedAt)
      .map((member) => memberRecord(call, member))
      .sort((a, b) => rankOf(a) - rankOf(b) || byName(a, b)),
  ),

  endpoint('PATCH /team/members/:id', { access, body: teamMemberChangeSchema }, (call) => {
    const member = memberToChange(call);
    const { permissions, status, ...limits } = call.body;
    // Members whose permissions were chosen one by one have the role "custom".
    const role = call.body.role ?? (permissions && 'custom');
    const given = role && requireValidAccess(role, permissions ?? permissionsOf(member));
    const objection = given && objectionTo(given, call.member, member);
    if (objection) throw refuse.forbidden(objection);

    const isActive = status && status === 'active';
    return memberRecord(call, saveMember(call, changed(member, { ...limits, ...given, isActive })));
  }),

  endpoint('DELETE /team/members/:id', { access }, (call) => {
    const removedAt = new Date().toISOString();
    saveMember(call, { ...memberToChange(call), isActive: false, removedAt });
  }),

  endpoint('GET /team/invites', { access }, ({ db, storeId }) =>
    openInvites(db, storeId).map(inviteRecord),
  ),

  endpoint('POST /team/invites', { access, body: teamInviteSchema }, (call) => {
    const { email, role, permissions, maxDiscountPercent } = call.body;
    const given = requireValidAccess(role, permissions);
    const invite = sendInvite(call, call.member, { email, ...given, maxDiscountPercent });
    // The log contains the offered permissions, because the invitation itself is deleted later.
    log(call, 'team.invite_sent', { of: invite, facts: { ...given, maxDiscountPercent } });
    return invite;
  }),

  endpoint('DELETE /team/invites/:id', { access }, (call) => {
    const manager = call.member;
    const invite = openInvites(call.db, call.storeId).find(({ id }) => id === call.params['id']);
    if (!invite) throw refuse.notFound('Este convite já foi aceito ou cancelado.');
    demandMayManageRole(manager, invite);
    call.subject = { records: links, before: invite };
    links.remove(call.db, invite.id);
  }),
];

/**
 * Returns a member's name. For members without access, this is the name in their last log entry, because they may have
 * changed it since then.
 */
function nameInStore(db: Db, { userId, companyId, isActive }: StoredMember): string {
  const order = { order: '-occurredAt' } as const;
  const logged = isActive ? null : auditLog.first(db, { companyId, actorId: userId }, order);
  return logged?.actorName ?? users.get(db, userId)?.name ?? '';
}

/** Returns the member whose id is in the URL. Throws if the user may not change this member's access. */
function memberToChange(call: Call): StoredMember {
  const manager = call.member;
  const member = call.named(members, 'Esta pessoa não faz mais parte da equipe.');
  if (member.removedAt) throw refuse.notFound('Esta pessoa não faz mais parte da equipe.');
  if (member.role === 'owner') {
    throw refuse.forbidden('O proprietário não pode ser alterado nem removido.');
  }
  if (member.id === manager.id) {
    throw refuse.forbidden('Você não pode alterar o seu próprio acesso.');
  }
  demandMayManageRole(manager, member);
  // The log shows all permissions that were added or removed, including those that belong to a role.
  const inFull = (each: StoredMember) => ({ ...each, permissions: permissionsOf(each) });
  const records = { get: (db: Db, id: string) => inFull(members.get(db, id) ?? member) };
  call.subject = { records, before: inFull(member) };
  return member;
}

function saveMember(call: Call, member: StoredMember): StoredMember {
  putMember(call, member);
  withdrawUnpermittedInvites(call.db, member);
  return member;
}

function memberRecord(call: Call, member: StoredMember) {
  const { userId, companyId, isActive, removedAt, soldUntil, ...shown } = member;
  const permissions = permissionsOf(member);
  const { name = '', email = '' } = users.get(call.db, userId) ?? {};
  const status = isActive ? 'active' : 'disabled';
  const isYou = userId === call.user.id;
  return { ...shown, permissions, name, email, status, isYou } satisfies TeamMember;
}

/** Returns the place in the list of members: the owner first, members without access last. */
function rankOf({ role, status }: TeamMember): number {
  if (role === 'owner') return 0;
  return status === 'active' ? 1 : 2;
}
