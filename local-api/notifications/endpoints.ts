import {
  type NotificationList,
  type NotificationRecord,
  notificationListQuerySchema,
} from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { paged } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { notifications, type StoredNotification, unreadOf } from './notifications.ts';

export const notificationEndpoints = [
  endpoint(
    'GET /notifications',
    { query: notificationListQuerySchema },
    ({ db, member, query }): NotificationList => {
      const unread = unreadOf(db, member.id);
      const wanted = query.unread ? unread : notifications.withKey(db, member.id);
      return { ...paged(wanted.toReversed(), query, recordOf), unread: unread.length };
    },
  ),

  endpoint('POST /notifications/:id/read', {}, ({ db, member, params }) => {
    const notification = notifications.get(db, params['id']);
    if (notification?.memberId !== member.id) throw refuse.notFound('Notificação não encontrada.');
    if (notification.readAt === null) notifications.change(db, notification.id, readNow());
  }),

  endpoint('POST /notifications/read-all', {}, ({ db, member }) => {
    const unread = unreadOf(db, member.id);
    for (const { id } of unread) notifications.change(db, id, readNow());
    return { count: unread.length };
  }),
];

const readNow = () => ({ readAt: new Date().toISOString() });

function recordOf(notification: StoredNotification): NotificationRecord {
  const { companyId, memberId, ...record } = notification;
  return record;
}
