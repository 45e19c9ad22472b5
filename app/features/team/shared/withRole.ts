import { type AssignableRole, type PermissionKey, rolePresets } from '@torvi/contracts';

interface Choice {
  role: AssignableRole;
  permissions?: PermissionKey[];
}

/**
 * Returns the form values for a chosen role, including its permissions. `custom` has none of its own, so the form keeps
 * the current ones.
 */
export function roleFields(role: AssignableRole): Choice {
  return role === 'custom' ? { role } : { role, permissions: [...rolePresets[role]] };
}
