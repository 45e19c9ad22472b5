import { type AssignableRole, type PermissionKey, rolePresets } from '@torvi/contracts';

interface Choice {
  role: AssignableRole;
  permissions?: PermissionKey[];
}

/**
 * Returns the form values for a chosen role, including its permissions. The role `custom` has no fixed permissions, so
 * the form keeps the permissions that are already selected.
 */
export function roleFields(role: AssignableRole): Choice {
  return role === 'custom' ? { role } : { role, permissions: [...rolePresets[role]] };
}
