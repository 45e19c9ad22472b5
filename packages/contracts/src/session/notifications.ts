import * as v from 'valibot';
import type { PagedList } from '../lists/pages.ts';
import { pageQuery } from '../schema/lists.ts';
import { queryBoolean } from '../schema/pieces.ts';

export const notificationKinds = [
  'new_order',
  'order_update',
  'low_stock',
  'system',
  'announcement',
] as const;
export type NotificationKind = (typeof notificationKinds)[number];

export interface NotificationRecord {
  id: string;
  type: NotificationKind;
  title: string;
  body: string | null;
  /** A web address, or a path of the app. */
  link: string | null;
  /** Null while unread. */
  readAt: string | null;
  createdAt: string;
}

export interface NotificationList extends PagedList<NotificationRecord> {
  /** All that the member has not read, whatever the filter. */
  unread: number;
}

export const notificationListQuerySchema = v.object({
  ...pageQuery,
  /** Only the unread ones. */
  unread: v.optional(queryBoolean),
});
