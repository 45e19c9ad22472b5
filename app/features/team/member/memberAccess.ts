import type { PermissionKey, Role, TeamMember, TeamMemberChange } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';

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

/**
 * Returns the changed values only. Permissions are included only for a custom role, and are merged with those in
 * `stored`, so that changes made by others in the meantime are kept.
 */
export function changeBetween(
  saved: MemberAccess,
  edited: MemberAccess,
  stored: Pick<MemberAccess, 'permissions'> = saved,
): TeamMemberChange {
  const { role, maxDiscountPercent, commissionPercent } = edited;
  const isSameAccess = role === saved.role && deepEqual(edited.permissions, saved.permissions);
  const { permissions } = mergeThreeWay<Pick<MemberAccess, 'permissions'>>(edited, saved, stored);
  return {
    ...(!isSameAccess && role !== 'owner' && { role, ...(role === 'custom' && { permissions }) }),
    ...(maxDiscountPercent !== saved.maxDiscountPercent && { maxDiscountPercent }),
    ...(commissionPercent !== saved.commissionPercent && { commissionPercent }),
  };
}
