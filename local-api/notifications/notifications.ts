import type { Announcement, NotificationRecord } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredNotification extends NotificationRecord {
  companyId: string;
  /** Whose inbox it is in. */
  memberId: string;
}

export const notifications = new Collection<StoredNotification>('notifications', {
  store: (notification) => notification.companyId,
  key: (notification) => notification.memberId,
});

export function unreadOf(db: Db, memberId: string): StoredNotification[] {
  return notifications.withKey(db, memberId).filter(({ readAt }) => readAt === null);
}

/** What the makers of the service tell all its users. */
export const announcements = new Collection<Announcement>('announcements');
