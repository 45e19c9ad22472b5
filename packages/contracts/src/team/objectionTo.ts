import type { PermissionKey } from './permissions.ts';
import type { Role } from './roles.ts';

/** What a member may do, or an invited person will be allowed to. */
export interface TeamAccess {
  role: Role;
  permissions: readonly PermissionKey[];
}

/**
 * What keeps a member from giving this access: nobody but the owner makes administrators, and nobody gives
 * rights that they lack. Those that the person `has` already may stay.
 */
export function objectionTo(
  { role, permissions }: TeamAccess,
  giver: TeamAccess,
  has?: TeamAccess,
): string | undefined {
  if (giver.role === 'owner') return undefined;
  if (role === 'admin' && has?.role !== 'admin') {
    return 'Só o proprietário pode dar acesso de administrador.';
  }
  const known = [...giver.permissions, ...(has?.permissions ?? [])];
  if (permissions.some((key) => !known.includes(key))) {
    return 'Você só pode dar permissões que também tem.';
  }
  return undefined;
}
