/*
 * Describes notifications, their paged list and the query for it. `NotificationKind` is derived
 * from the array of kinds, so a new kind is added there alone.
 */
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
  /** URL, or path in the app. */
  link: string | null;
  /** Null: unread. */
  readAt: string | null;
  createdAt: string;
}

export interface NotificationList extends PagedList<NotificationRecord> {
  /** Number of all unread notifications, whatever the filter. */
  unread: number;
}

/**
 * The flag arrives as text, such as '0' for false. If absent, it stays undefined and isn't
 * defaulted to false.
 */
export const notificationListQuerySchema = v.object({
  ...pageQuery,
  unread: v.optional(queryBoolean),
});
