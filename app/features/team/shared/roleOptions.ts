import {
  type AssignableRole,
  assignableRoles,
  objectionTo,
  roleDescriptions,
  roleLabels,
  type TeamAccess,
} from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';

/**
 * Returns all roles except owner. Those that `giver` may not assign are disabled and say why. `has` is the member's
 * current access. Undefined: the person isn't a member yet.
 */
export function roleOptions(giver: TeamAccess, has?: TeamAccess): OptionCard<AssignableRole>[] {
  return assignableRoles.map((role) => {
    return {
      value: role,
      label: roleLabels[role],
      // Says who can assign the administrator role, even if the member already has this role.
      description:
        objectionTo({ role }, giver, role === 'admin' ? undefined : has) ?? roleDescriptions[role],
      disabled: objectionTo({ role }, giver, has) !== undefined,
    };
  });
}
