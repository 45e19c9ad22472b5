import { type PermissionKey, permissionKeys } from './permissions.ts';

export const roles = ['owner', 'admin', 'manager', 'seller', 'custom'] as const;
export type Role = (typeof roles)[number];

/** An owner is never made or unmade by a request. */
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

/** What each role may do, in the order of the catalogue. `custom` is chosen right by right. */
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

/** What someone may do in a store. Only a custom role has rights of its own: any other is those of today. */
export interface TeamAccess<Given extends Role = Role> {
  role: Given;
  permissions?: readonly PermissionKey[];
}

/** In the order of the catalogue, without those that it no longer has. */
export function permissionsOf({ role, permissions = [] }: TeamAccess): PermissionKey[] {
  const given = role === 'custom' ? permissions : rolePresets[role];
  return permissionKeys.filter((key) => given.includes(key));
}
