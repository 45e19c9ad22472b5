import { permissionsOf, type TeamAccess } from './roles.ts';

/**
 * Returns the reason why `giver` may not give a member this access. Undefined: it is allowed. Only the owner can
 * appoint administrators. All others can give only permissions that they have themselves, or that the member already
 * has (`has`).
 */
export function objectionTo(
  access: TeamAccess,
  giver: TeamAccess,
  has?: TeamAccess,
): string | undefined {
  if (giver.role === 'owner') return undefined;
  if (access.role === 'admin' && has?.role !== 'admin') {
    return 'Só o proprietário pode dar acesso de administrador.';
  }
  const known = [giver, has ?? giver].flatMap(permissionsOf);
  if (permissionsOf(access).some((key) => !known.includes(key))) {
    return 'Você só pode dar permissões que também tem.';
  }
  return undefined;
}
