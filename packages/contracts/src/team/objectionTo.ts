import { permissionsOf, type TeamAccess } from './roles.ts';

/**
 * What keeps a member from giving this access: nobody but the owner makes administrators, and nobody gives
 * rights that they lack. Those that the person `has` already may stay.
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
