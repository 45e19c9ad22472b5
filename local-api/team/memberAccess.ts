import type { AssignableRole, PermissionKey, Role, TeamAccess } from '@torvi/contracts';
import type { StoredMember } from '../accounts/members.ts';
import { refuse } from '../server/refusal.ts';

/**
 * Returns a role with its permissions. Chosen permissions count only for the role `custom`, because all others have
 * fixed ones.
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
