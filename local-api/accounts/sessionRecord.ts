import { permissionsOf, type SessionRecord } from '@torvi/contracts';
import { catalogUrl } from '../catalog/catalogUrls.ts';
import type { Db } from '../database/database.ts';
import { announcements, notifications } from '../notifications/notifications.ts';
import { companyOf, type StoredStore, stores, storesOf } from '../stores/stores.ts';
import { activeMember } from './members.ts';
import type { StoredSession } from './sessions.ts';
import { type StoredUser, sessionUser } from './users.ts';

/** Who is signed in on a device, and in which store, as the app reads it. */
export function sessionRecord(db: Db, session: StoredSession, user: StoredUser): SessionRecord {
  const member = activeMember(db, user.id, session.companyId);
  const store = member && stores.get(db, member.companyId);
  const companies = storesOf(db, user.id);
  return {
    user: sessionUser(user),
    company: store ? companyOf(store) : null,
    membership: store
      ? {
          role: member.role,
          permissions: permissionsOf(member),
          maxDiscountPercent: member.maxDiscountPercent,
        }
      : null,
    // Our support was let into one store, and needn't know of the others.
    companies: session.impersonation ? companies.filter(({ id }) => id === store?.id) : companies,
    catalog: store ? catalogSummary(db, store) : null,
    impersonation: session.impersonation,
    announcements: announcements.all(db),
    unreadNotifications: member
      ? notifications.count(db, { memberId: member.id, isRead: false })
      : 0,
  };
}

function catalogSummary(db: Db, store: StoredStore): SessionRecord['catalog'] {
  const { isPublished, theme, allowOrders } = store.catalog;
  const takesCoupons = isPublished && allowOrders && theme !== 'classic';
  return { url: catalogUrl(db, store), isPublished, takesCoupons };
}
