/*
 * Checks a list of granted permissions: a missing list fails both checks, while an empty
 * requirement passes `hasAllPermissions` and an empty `keys` fails `hasAnyPermission`.
 */
import type { PermissionKey } from './permissions.ts';

export function hasAllPermissions(
  granted: readonly PermissionKey[] | null | undefined,
  required: PermissionKey | readonly PermissionKey[],
): boolean {
  return granted != null && [required].flat().every((key) => granted.includes(key));
}

export function hasAnyPermission(
  granted: readonly PermissionKey[] | null | undefined,
  keys: readonly PermissionKey[],
): boolean {
  return granted != null && keys.some((key) => granted.includes(key));
}
