import type { Announcement, NotificationRecord } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

export interface StoredNotification extends NotificationRecord {
  companyId: string;
  /** Member who receives the notification. */
  memberId: string;
}

export const notifications = new Collection('notifications', {
  columns: ({ companyId, memberId, readAt }: StoredNotification) => ({
    companyId,
    memberId,
    isRead: readAt !== null,
  }),
  indexes: [['companyId'], ['memberId'], ['memberId', 'isRead']],
});

/** Announcements that the operator of the service shows to all users. */
export const announcements = new Collection<Announcement>('announcements');
