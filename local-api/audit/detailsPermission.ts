import { isDeepStrictEqual } from 'node:util';
import {
  type AuditAction,
  type AuditChanges,
  type AuditEntry,
  entryOf,
  type PermissionKey,
} from '@torvi/contracts';

/** Actions whose records only some members may see, by the beginning of their names. */
const guarded: readonly (readonly [string, PermissionKey])[] = [
  ['cash.closed', 'finance.view'],
  ['cash.opened', 'finance.view'],
  ['finance', 'finance.view'],
  ['payment.gateway', 'payments.manage'],
  ['purchase.', 'purchases.manage'],
];

/** Details that only some members may see, even in entries that are for everybody who may see the log. */
const guardedDetails: Readonly<Record<string, PermissionKey>> = { payments: 'sales.view_all' };

export const detailsPermissions = [...new Set(guarded.map(([, permission]) => permission))];

/**
 * Returns the permission that a member needs to see which record an action concerned, and for how much. Null: everybody
 * who may see the log.
 */
export function detailsPermissionOf(action: AuditAction): PermissionKey | null {
  return guarded.find(([beginning]) => action.startsWith(beginning))?.[1] ?? null;
}

type Can = (permission: PermissionKey) => boolean;

/**
 * Returns the details of an entry, without those that only other members may see, and without an order's total that could
 * be taken for a sum that was paid.
 */
export function visibleDetails(metadata: AuditEntry['metadata'], can: Can): AuditEntry['metadata'] {
  if (!metadata) return null;
  const hasMoved = 'amountCents' in metadata || 'returned' in metadata;
  const visible = Object.entries(metadata).filter(([name]) => {
    const permission = entryOf(guardedDetails, name);
    return !(hasMoved && name === 'totalCents') && (!permission || can(permission));
  });
  return Object.fromEntries(visible);
}

/** Returns the changes of an entry, without those of costs if the member may not see costs. */
export function visibleChanges(changes: AuditChanges | null, can: Can): AuditChanges | null {
  if (!changes || can('products.view_cost')) return changes;
  const visible = Object.entries(changes).flatMap(([name, change]) => {
    const [from, to] = [withoutCosts(change.from), withoutCosts(change.to)];
    return isCost(name) || isDeepStrictEqual(from, to) ? [] : [[name, { from, to }] as const];
  });
  return visible.length > 0 ? Object.fromEntries(visible) : null;
}

const isCost = (name: string) => /cost/i.test(name);

function withoutCosts(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutCosts);
  if (typeof value !== 'object' || value === null) return value;
  const fields = Object.entries(value).filter(([name]) => !isCost(name));
  return Object.fromEntries(fields.map(([name, inner]) => [name, withoutCosts(inner)]));
}
