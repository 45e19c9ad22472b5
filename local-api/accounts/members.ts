import { randomUUID } from 'node:crypto';
import { type PermissionKey, permissionKeys, type Role } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';

/** A person's place in a store. */
export interface StoredMember {
  id: string;
  companyId: string;
  userId: string;
  role: Role;
  permissions: PermissionKey[];
  maxDiscountPercent: number | null;
  isActive: boolean;
  createdAt: string;
}

export const members = new Collection('members', {
  columns: ({ companyId, userId, isActive }: StoredMember) => ({ companyId, userId, isActive }),
  indexes: [['companyId'], ['userId', 'companyId', 'isActive']],
});

/** Someone's place in a store, as long as they may work there. */
export function activeMember(
  db: Db,
  userId: string,
  companyId: string | null,
): StoredMember | undefined {
  return companyId === null ? undefined : members.first(db, { userId, companyId, isActive: true });
}

/** Adds or changes a membership, and tells the member's open pages. */
export function putMember(call: Call, member: StoredMember) {
  members.put(call.db, member);
  call.outbox.publish(member.companyId, 'member.updated', {}, member.userId);
}

export function makeOwner(db: Db, userId: string, companyId: string) {
  members.put(db, {
    id: randomUUID(),
    companyId,
    userId,
    role: 'owner',
    permissions: [...permissionKeys],
    maxDiscountPercent: null,
    isActive: true,
    createdAt: new Date().toISOString(),
  });
}
