import { type AssignableRole, type PermissionKey, rolePresets } from '@torvi/contracts';

interface Choice {
  role: AssignableRole;
  permissions?: PermissionKey[];
}

/**
 * Returns the form values for a chosen role: the role's own permissions, or none for `custom`, which keeps the current
 * ones.
 */
export function withRole(role: AssignableRole): Choice {
  return role === 'custom' ? { role } : { role, permissions: [...rolePresets[role]] };
}
