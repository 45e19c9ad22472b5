import type { Announcement, NotificationRecord } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

export interface StoredNotification extends NotificationRecord {
  companyId: string;
  /** Whose inbox it is in. */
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

/** What the makers of the service tell all its users. */
export const announcements = new Collection<Announcement>('announcements');
