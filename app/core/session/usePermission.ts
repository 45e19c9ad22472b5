import { hasAllPermissions, hasAnyPermission, type PermissionKey } from '@torvi/contracts';
import { useAuth } from './AuthProvider.tsx';

/** Whether the member holds the right, or all (or any) of several. False while nobody is known. */
export function usePermission(
  permission: PermissionKey | readonly PermissionKey[],
  mode: 'all' | 'any' = 'all',
): boolean {
  const granted = useAuth().me?.membership?.permissions;
  return mode === 'any' && typeof permission !== 'string'
    ? hasAnyPermission(granted, permission)
    : hasAllPermissions(granted, permission);
}
