/*
 * Pins down how the permission checks treat one key, a list, an empty list and missing grants, and
 * which keys the manager preset lacks.
 */
import { expect, test } from 'vitest';
import { hasAllPermissions, hasAnyPermission } from './permissionChecks.ts';
import { permissionKeys } from './permissions.ts';
import { rolePresets } from './roles.ts';

test('a member may do what their list holds, all of it or any of it', () => {
  const granted = ['sales.create'] as const;
  expect(hasAllPermissions(granted, 'sales.create')).toBe(true);
  expect(hasAllPermissions(granted, ['sales.create', 'orders.manage'])).toBe(false);
  expect(hasAnyPermission(granted, ['sales.create', 'orders.manage'])).toBe(true);
  expect(hasAnyPermission(granted, [])).toBe(false);
  // An empty request would pass a plain `every`, so this case keeps missing grants refused.
  expect(hasAllPermissions(undefined, [])).toBe(false);
});

test('managers run the shop but not its accounts', () => {
  const missing = permissionKeys.filter((key) => !rolePresets.manager.includes(key));
  // `toEqual` compares order too.
  expect(missing).toEqual(['payments.manage', 'users.manage', 'settings.manage', 'audit.view']);
});
