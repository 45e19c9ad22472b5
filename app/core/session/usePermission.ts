import { hasAllPermissions, hasAnyPermission, type PermissionKey } from '@torvi/contracts';
import { useAuth } from './AuthProvider.tsx';

/** Tells whether the user has a permission, or all (or any) of several. False while nobody is signed in. */
export function usePermission(
  permission: PermissionKey | readonly PermissionKey[],
  mode: 'all' | 'any' = 'all',
): boolean {
  const granted = useAuth().me?.membership?.permissions;
  return mode === 'any' && typeof permission !== 'string'
    ? hasAnyPermission(granted, permission)
    : hasAllPermissions(granted, permission);
}
