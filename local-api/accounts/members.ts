import { randomUUID } from 'node:crypto';
import { hasAllPermissions, permissionsOf, type TeamAccess } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { users } from './users.ts';

/** A user's membership in a store. */
export interface StoredMember extends TeamAccess {
  id: string;
  companyId: string;
  userId: string;
  maxDiscountPercent: number | null;
  commissionPercent: number | null;
  isActive: boolean;
  /** Time at which the member was removed. The record is kept, because sales refer to it. Null: not removed. */
  removedAt: string | null;
  /** Time at which the member lost the permission to sell. Absent: the member can sell, or never could. */
  soldUntil?: string | undefined;
  /** Time at which the member last used the app in this store. Null: never. */
  lastAccessAt: string | null;
  createdAt: string;
}

export const members = new Collection('members', {
  columns: ({ companyId, userId, isActive }: StoredMember) => ({ companyId, userId, isActive }),
  indexes: [['companyId'], ['userId', 'companyId', 'isActive']],
});

/** Returns the user's membership in a store. Undefined: there is none, or it isn't active. */
export function activeMember(
  db: Db,
  userId: string,
  companyId: string | null,
): StoredMember | undefined {
  return companyId === null ? undefined : members.first(db, { userId, companyId, isActive: true });
}

/** Returns a user who is or was a member of the store. Undefined: the user never was, or `userId` is null. */
export function userOfStore(db: Db, companyId: string, userId: string | null) {
  const isKnown = userId !== null && members.count(db, { userId, companyId }) > 0;
  return isKnown ? users.get(db, userId) : undefined;
}

/** Saves `now` as the time at which the member last used the app in this store. */
export function noteAccess(db: Db, userId: string, companyId: string | null, now: string) {
  const member = activeMember(db, userId, companyId);
  if (member) members.change(db, member.id, { lastAccessAt: now });
}

/** Adds or changes a membership, and notifies the member's open pages. */
export function putMember({ db, outbox }: { db: Db; outbox: Outbox }, member: StoredMember) {
  const before = members.get(db, member.id);
  const soldUntil = maySell(before) ? new Date().toISOString() : before?.soldUntil;
  members.put(db, { ...member, soldUntil: maySell(member) ? undefined : soldUntil });
  outbox.publish(member.companyId, 'member.updated', {}, member.userId);
}

export const maySell = (member: StoredMember | undefined) =>
  member !== undefined && hasAllPermissions(permissionsOf(member), 'sales.create');

/** Returns a new active membership, without saving it. */
export function newMember(
  member: Pick<StoredMember, 'companyId' | 'userId' | 'role' | 'permissions'>,
): StoredMember {
  return {
    ...member,
    id: randomUUID(),
    maxDiscountPercent: null,
    commissionPercent: null,
    isActive: true,
    removedAt: null,
    lastAccessAt: null,
    createdAt: new Date().toISOString(),
  };
}

export function makeOwner(db: Db, userId: string, companyId: string) {
  members.put(db, newMember({ companyId, userId, role: 'owner' }));
}
