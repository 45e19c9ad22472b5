import {
  type AssignableRole,
  assignableRoles,
  objectionTo,
  roleDescriptions,
  roleLabels,
  type TeamAccess,
} from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';

/** The roles that `giver` can give to someone who `has` some access already, or none yet. */
export function roleOptions(giver: TeamAccess, has?: TeamAccess): OptionCard<AssignableRole>[] {
  return assignableRoles.map((role) => {
    return {
      value: role,
      label: roleLabels[role],
      // Also beside who is one already, it says who makes administrators.
      description:
        objectionTo({ role }, giver, role === 'admin' ? undefined : has) ?? roleDescriptions[role],
      disabled: objectionTo({ role }, giver, has) !== undefined,
    };
  });
}
