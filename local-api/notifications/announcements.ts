import type { Announcement } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

/** What the makers of the service tell all its users. */
export const announcements = new Collection<Announcement>('announcements');
