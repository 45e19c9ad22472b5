import { randomUUID } from 'node:crypto';
import {
  hasAllPermissions,
  type NotificationKind,
  type NotificationRecord,
  type PermissionKey,
  permissionsOf,
} from '@torvi/contracts';
import { members, type StoredMember } from '../accounts/members.ts';
import type { Db } from '../database/database.ts';
import type { Call, Viewer } from '../server/call.ts';
import type { Outbox } from '../server/outbox.ts';
import { notifications } from './notifications.ts';

/** Database and outbox. Every `Call` has both. */
export interface Sender {
  db: Db;
  outbox: Outbox;
}

export interface NewNotification
  extends Pick<NotificationRecord, 'type' | 'title'>,
    Partial<Pick<NotificationRecord, 'body' | 'link' | 'createdAt'>> {
  /** Id of a record. The notification replaces the member's last one about this record. Absent: it replaces none. */
  about?: string;
}

/** Permissions that members need to receive a kind of notification, because only they can act on it. */
const permissionsToAct: Readonly<Record<NotificationKind, readonly PermissionKey[]>> = {
  new_order: ['orders.manage'],
  order_update: ['orders.manage'],
  low_stock: ['stock.manage'],
  system: [],
  announcement: [],
};

type CanOpenLink = (viewer: Viewer) => boolean;

/**
 * Sends a notification to all active members of a store who have the given permissions, and updates their open pages.
 * Members for whom `canOpen` returns false get no link.
 */
export function notify(
  sender: Sender,
  storeId: string,
  news: NewNotification,
  permissions = permissionsToAct[news.type],
  canOpen: CanOpenLink = () => true,
) {
  for (const member of members.find(sender.db, { companyId: storeId, isActive: true })) {
    const can: Call['can'] = (needed) => hasAllPermissions(permissionsOf(member), needed);
    if (!can(permissions)) continue;
    notifyMember(sender, member, canOpen({ member, can }) ? news : { ...news, link: null });
  }
}

export function notifyMember({ db, outbox }: Sender, member: StoredMember, news: NewNotification) {
  const memberId = member.id;
  const { about } = news;
  if (about !== undefined) {
    for (const { id } of notifications.find(db, { memberId, about })) notifications.remove(db, id);
  }
  notifications.put(db, {
    body: null,
    link: null,
    createdAt: new Date().toISOString(),
    ...news,
    id: randomUUID(),
    companyId: member.companyId,
    memberId,
    readAt: null,
  });
  outbox.publish(member.companyId, 'notification.created', {}, member.userId);
}

/** Notifies the members who may finish a task, unless the user who began it may finish it too. */
export function notifyUnlessPermitted(
  call: Call,
  news: NewNotification,
  permissions: readonly PermissionKey[],
  canOpen?: CanOpenLink,
) {
  if (!call.can(permissions)) notify(call, call.storeId, news, permissions, canOpen);
}
