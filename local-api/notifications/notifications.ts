import type { Announcement, NotificationRecord } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

export interface StoredNotification extends NotificationRecord {
  companyId: string;
  /** Member who receives the notification. */
  memberId: string;
  /** Id of the record that the notification is about. Absent: a later notification doesn't replace this one. */
  about?: string | undefined;
}

export const notifications = new Collection('notifications', {
  columns: ({ companyId, memberId, about, readAt }: StoredNotification) => ({
    companyId,
    memberId,
    about: about ?? null,
    isRead: readAt !== null,
  }),
  indexes: [['companyId'], ['memberId', 'about'], ['memberId', 'isRead']],
});

/** Announcements that the operator of the service shows to all users. */
export const announcements = new Collection<Announcement>('announcements');
