import type { AssignableRole, PermissionKey, Role, TeamAccess } from '@torvi/contracts';
import type { StoredMember } from '../accounts/members.ts';
import { refuse } from '../server/refusal.ts';

/**
 * Returns a role with the permissions to save. Only the role `custom` has chosen permissions, and it needs at least
 * one. Otherwise, the request is refused.
 */
export function requireValidAccess(
  role: AssignableRole,
  chosen: readonly PermissionKey[] = [],
): TeamAccess<AssignableRole> {
  if (role !== 'custom') return { role };
  if (chosen.length === 0) throw refuse.fields({ permissions: 'Escolha pelo menos uma permissão' });
  return { role, permissions: chosen };
}

/** Refuses changes to administrators, except by the owner or by another administrator. */
export function demandMayManageRole(manager: StoredMember, { role }: { role: Role }) {
  if (role !== 'admin' || manager.role === 'owner' || manager.role === 'admin') return;
  throw refuse.forbidden('Só o proprietário ou um administrador pode alterar um administrador.');
}
