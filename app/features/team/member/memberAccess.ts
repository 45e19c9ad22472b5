import type { PermissionKey, Role, TeamMember, TeamMemberChange } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';

/** What a member may do, as it is edited. */
export interface MemberAccess {
  role: Role;
  permissions: PermissionKey[];
  maxDiscountPercent: number | null;
  commissionPercent: number | null;
}

export function accessOf(member: TeamMember): MemberAccess {
  const { role, permissions, maxDiscountPercent, commissionPercent } = member;
  return { role, permissions, maxDiscountPercent, commissionPercent };
}

/** Only what differs is sent, and rights only where they were chosen one by one. */
export function changeBetween(saved: MemberAccess, edited: MemberAccess): TeamMemberChange {
  const { role, permissions, maxDiscountPercent, commissionPercent } = edited;
  const isSameAccess = role === saved.role && deepEqual(permissions, saved.permissions);
  return {
    ...(!isSameAccess && role !== 'owner' && { role, ...(role === 'custom' && { permissions }) }),
    ...(maxDiscountPercent !== saved.maxDiscountPercent && { maxDiscountPercent }),
    ...(commissionPercent !== saved.commissionPercent && { commissionPercent }),
  };
}
