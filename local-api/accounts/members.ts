import { randomUUID } from 'node:crypto';
import { type PermissionKey, permissionKeys, type Role } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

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

export const members = new Collection<StoredMember>('members', {
  store: (member) => member.companyId,
  key: (member) => member.userId,
});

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
