import type { AuditAction, PermissionKey } from '@torvi/contracts';

/** Actions whose records only some members may see, by the beginning of their names. */
const guarded: readonly (readonly [string, PermissionKey])[] = [
  ['cash.closed', 'finance.view'],
  ['cash.opened', 'finance.view'],
  ['finance', 'finance.view'],
  ['payment.gateway', 'payments.manage'],
  ['purchase.', 'purchases.manage'],
];

export const detailsPermissions = [...new Set(guarded.map(([, permission]) => permission))];

/**
 * Returns the permission that a member needs to see which record an action concerned, and for how much. Null: everybody
 * who may see the log.
 */
export function detailsPermissionOf(action: AuditAction): PermissionKey | null {
  return guarded.find(([beginning]) => action.startsWith(beginning))?.[1] ?? null;
}
