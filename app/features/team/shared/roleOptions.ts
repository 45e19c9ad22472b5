import {
  type AssignableRole,
  assignableRoles,
  objectionTo,
  roleDescriptions,
  roleLabels,
  rolePresets,
  type TeamAccess,
} from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';

/** The roles that `giver` can give to someone who `has` some access already, or none yet. */
export function roleOptions(giver: TeamAccess, has?: TeamAccess): OptionCard<AssignableRole>[] {
  return assignableRoles.map((role) => {
    // Of a custom one, each right is given by itself.
    const access = { role, permissions: role === 'custom' ? [] : rolePresets[role] };
    return {
      value: role,
      label: roleLabels[role],
      description: objectionTo(access, giver) ?? roleDescriptions[role],
      disabled: objectionTo(access, giver, has) !== undefined,
    };
  });
}
