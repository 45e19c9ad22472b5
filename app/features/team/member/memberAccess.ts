import {
  type AssignableRole,
  type PermissionKey,
  type Role,
  rolePresets,
  type TeamMember,
  type TeamMemberChange,
} from '@torvi/contracts';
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

/** Every role but `custom` comes with its own rights; that one starts from those of the role before. */
export function withRole(role: AssignableRole): Partial<MemberAccess> {
  return role === 'custom' ? { role } : { role, permissions: [...rolePresets[role]] };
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
