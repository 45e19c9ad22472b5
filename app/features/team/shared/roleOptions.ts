import {
  type AssignableRole,
  assignableRoles,
  type Role,
  roleDescriptions,
  roleLabels,
} from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';

/** The roles that can be given. Only the owner makes administrators, but who is one may stay one. */
export function roleOptions(isOwner: boolean, current?: Role): OptionCard<AssignableRole>[] {
  return assignableRoles.map((role) => {
    const isReserved = role === 'admin' && !isOwner;
    return {
      value: role,
      label: roleLabels[role],
      description: isReserved
        ? 'Só o proprietário pode dar acesso de administrador.'
        : roleDescriptions[role],
      disabled: isReserved && current !== 'admin',
    };
  });
}
