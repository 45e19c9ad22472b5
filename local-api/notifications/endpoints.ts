/*
 * Lets members list their own notifications and mark them as read, singly or all at once.
 * `unreadBy` is the filter behind the list, the count and the bulk change, and `readNow` sets the
 * `readAt` from which the stored `isRead` column is derived.
 */
import {
  type NotificationList,
  type NotificationRecord,
  notificationListQuerySchema,
} from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { notifications, type StoredNotification } from './notifications.ts';

export const notificationEndpoints = [
  endpoint(
    'GET /notifications',
    { query: notificationListQuerySchema },
    ({ db, member, query }): NotificationList => {
      const unread = unreadBy(member);
      const asked = query.unread ? unread : { memberId: member.id };
      const found = notifications.page(db, asked, { ...query, order: '-position' }, recordOf);
      // Counts all unread notifications of the member, whatever the page or filter asked for.
      return { ...found, unread: notifications.count(db, unread) };
    },
  ),

  endpoint('POST /notifications/:id/read', {}, ({ db, member, params }) => {
    const notification = notifications.get(db, params['id']);
    // An unknown id and another member's notification get the same 404.
    if (notification?.memberId !== member.id) throw refuse.notFound('Notificação não encontrada.');
    // Reading again keeps the time of the first reading.
    if (notification.readAt === null) notifications.change(db, notification.id, readNow());
  }),

  endpoint('POST /notifications/read-all', {}, ({ db, member }) => {
    const unread = notifications.find(db, unreadBy(member));
    for (const { id } of unread) notifications.change(db, id, readNow());
    return { count: unread.length };
  }),
];

const unreadBy = ({ id }: { id: string }) => ({ memberId: id, isRead: false });
const readNow = () => ({ readAt: new Date().toISOString() });

/**
 * Drops the fields that only the server uses.
 */
function recordOf(notification: StoredNotification): NotificationRecord {
  const { companyId, memberId, about, ...record } = notification;
  return record;
}
