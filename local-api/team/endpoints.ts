import { hasAllPermissions, type TeamSeller } from '@torvi/contracts';
import { members } from '../accounts/members.ts';
import { users } from '../accounts/users.ts';
import { endpoint } from '../server/endpoint.ts';
import { byName } from '../server/lists.ts';

export const teamEndpoints = [
  endpoint('GET /team/sellers', {}, ({ db, storeId, member }): TeamSeller[] =>
    members
      .find(db, { companyId: storeId })
      .filter(
        ({ id, isActive, permissions }) =>
          id === member.id || (isActive && hasAllPermissions(permissions, 'sales.create')),
      )
      .map(({ userId, role }) => ({ userId, name: users.get(db, userId)?.name ?? '', role }))
      .sort(byName),
  ),
];
