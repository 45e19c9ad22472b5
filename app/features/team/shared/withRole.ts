import { type AssignableRole, type PermissionKey, rolePresets } from '@torvi/contracts';

interface Choice {
  role: AssignableRole;
  permissions?: PermissionKey[];
}

/** Every role but `custom` comes with its own rights; that one starts from those of the role before. */
export function withRole(role: AssignableRole): Choice {
  return role === 'custom' ? { role } : { role, permissions: [...rolePresets[role]] };
}
