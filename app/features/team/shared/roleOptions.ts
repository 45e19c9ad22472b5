import {
  type AssignableRole,
  assignableRoles,
  roleDescriptions,
  roleLabels,
} from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';

/** The roles that can be given. Only the owner makes administrators. */
export function roleOptions(isOwner: boolean): OptionCard<AssignableRole>[] {
  return assignableRoles.map((role) => {
    const isReserved = role === 'admin' && !isOwner;
    return {
      value: role,
      label: roleLabels[role],
      description: isReserved
        ? 'Só o proprietário pode dar acesso de administrador.'
        : roleDescriptions[role],
      disabled: isReserved,
    };
  });
}
