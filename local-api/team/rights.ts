import {
  type AssignableRole,
  type PermissionKey,
  permissionKeys,
  type Role,
  rolePresets,
} from '@torvi/contracts';
import type { StoredMember } from '../accounts/members.ts';
import { refuse } from '../server/refusal.ts';

/** What a member may do, or an invited person will be allowed to. */
interface Access {
  role: Role;
  permissions: PermissionKey[];
}

/** Every role but `custom` comes with its own rights, whatever else was sent. */
export function accessOf(role: AssignableRole, chosen: readonly PermissionKey[] = []) {
  if (role !== 'custom') return { role, permissions: [...rolePresets[role]] };
  if (chosen.length === 0) throw refuse.fields({ permissions: 'Escolha pelo menos uma permissão' });
  return { role, permissions: permissionKeys.filter((key) => chosen.includes(key)) };
}

/** Administrators answer to one another and to the owner alone. */
export function demandReach(manager: StoredMember, { role }: Pick<Access, 'role'>) {
  if (role !== 'admin' || manager.role === 'owner' || manager.role === 'admin') return;
  throw refuse.forbidden('Só o proprietário ou um administrador pode alterar um administrador.');
}

/**
 * What keeps a member from giving this access: nobody but the owner makes administrators, and rights chosen
 * one by one must be one's own. Those that the person `has` already may stay.
 */
export function objectionTo(
  { role, permissions }: Access,
  manager: StoredMember,
  has: Access = { role: 'custom', permissions: [] },
): string | undefined {
  if (manager.role === 'owner') return undefined;
  if (role === 'admin' && has.role !== 'admin') {
    return 'Só o proprietário pode dar acesso de administrador.';
  }
  const known = [...manager.permissions, ...has.permissions];
  if (role === 'custom' && permissions.some((key) => !known.includes(key))) {
    return 'Você só pode dar permissões que também tem.';
  }
  return undefined;
}
