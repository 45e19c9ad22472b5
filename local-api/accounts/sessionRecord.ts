import { permissionsOf, type SessionRecord } from '@torvi/contracts';
import { catalogUrl } from '../catalog/catalogUrls.ts';
import type { Db } from '../database/database.ts';
import { announcements, notifications } from '../notifications/notifications.ts';
import { companyOf, type StoredStore, stores, storesOf } from '../stores/stores.ts';
import { activeMember } from './members.ts';
import type { StoredSession } from './sessions.ts';
import { type StoredUser, sessionUser } from './users.ts';

/** Builds the session data for the app: the user, the open store, and the user's membership and other stores. */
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
    // Support staff have access to this store only, so the user's other stores are left out.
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
