import { type PermissionKey, permissionKeys } from './permissions.ts';

export const roles = ['owner', 'admin', 'manager', 'seller', 'custom'] as const;
export type Role = (typeof roles)[number];

/** Roles that can be given to a member. The role `owner` can't be given or taken away. */
export const assignableRoles = ['admin', 'manager', 'seller', 'custom'] as const;
export type AssignableRole = (typeof assignableRoles)[number];

export const roleLabels: Readonly<Record<Role, string>> = {
  owner: 'Proprietário',
  admin: 'Administrador',
  manager: 'Gerente',
  seller: 'Vendedor',
  custom: 'Personalizado',
};

export const roleDescriptions: Readonly<Record<Role, string>> = {
  owner: 'Tem acesso total à loja e não pode ser removido.',
  admin: 'Tem acesso total à loja.',
  manager: 'Gerencia vendas, produtos, estoque, clientes, catálogo e finanças.',
  seller: 'Vende no PDV, atende pedidos e cadastra clientes.',
  custom: 'Permissões escolhidas manualmente.',
};

const notForManagers: readonly PermissionKey[] = [
  'payments.manage',
  'users.manage',
  'settings.manage',
  'audit.view',
];

/** Permissions of each role. Those of the role `custom` are chosen one by one. */
export const rolePresets: Readonly<Record<Exclude<Role, 'custom'>, readonly PermissionKey[]>> = {
  owner: permissionKeys,
  admin: permissionKeys,
  manager: permissionKeys.filter((key) => !notForManagers.includes(key)),
  seller: [
    'sales.create',
    'sales.discount',
    'cash.operate',
    'orders.manage',
    'customers.manage',
    'customers.fiado',
  ],
};

/** Role of a member. `permissions` only counts for the role `custom`; other roles have fixed permissions. */
export interface TeamAccess<Given extends Role = Role> {
  role: Given;
  permissions?: readonly PermissionKey[];
}

/**
 * Returns the permissions of a member, in the order of `permissionKeys`. Stored permissions that no longer exist are
 * left out.
 */
export function permissionsOf({ role, permissions = [] }: TeamAccess): PermissionKey[] {
  const given = role === 'custom' ? permissions : rolePresets[role];
  return permissionKeys.filter((key) => given.includes(key));
}
