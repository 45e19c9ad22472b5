import type { Company } from '../company/company.ts';
import type { PermissionKey } from '../team/permissions.ts';
import type { Role } from '../team/roles.ts';
import type { ClientType } from './requests.ts';

/** The signed-in user, the current store and the user's permissions in it. */
export interface SessionRecord {
  user: SessionUser;
  /** Null: no store is selected. */
  company: Company | null;
  membership: Membership | null;
  companies: CompanyOption[];
  catalog: CatalogSummary | null;
  /** Set while a support agent uses the account. Otherwise null. */
  impersonation: ImpersonationInfo | null;
  announcements: Announcement[];
  unreadNotifications: number;
}

export interface SessionUser {
  id: string;
  name: string;
  email: string;
  phone: string | null;
  emailVerified: boolean;
  mfaEnabled: boolean;
}

export interface Membership {
  role: Role;
  /** Permissions of the member. Access checks must use this list, not `role`. */
  permissions: PermissionKey[];
  /** Null: the store's limit applies. */
  maxDiscountPercent: number | null;
}

export interface CompanyOption {
  id: string;
  name: string;
  logoUrl: string | null;
  role: Role;
}

interface CatalogSummary {
  url: string;
  isPublished: boolean;
  /** Whether customers can use coupons in the catalogue. Absent: an older version of the app stored the session. */
  takesCoupons?: boolean;
}

export interface ImpersonationInfo {
  adminName: string;
  expiresAt: string;
}

type AnnouncementLevel = 'info' | 'success' | 'warning' | 'critical';

export interface Announcement {
  id: string;
  level: AnnouncementLevel;
  title: string;
  body: string;
  link?: string | null;
}

/** Response to every request that signs in a user. */
export interface AuthAnswer {
  me?: SessionRecord;
  /** Session token. Only for the mobile app, which has no cookies. */
  token?: string;
  /** True: the password was correct, but the two-step verification code is still needed. */
  mfaRequired?: boolean;
  challengeToken?: string;
}

export interface DeviceSession {
  id: string;
  /** True: the session that sent this request. */
  current: boolean;
  /** Device name sent at sign-in. May be empty, like `userAgent` and `ip`. */
  deviceName: string;
  userAgent: string;
  ip: string;
  clientType: ClientType;
  createdAt: string;
  lastSeenAt: string;
  /** True: a support agent opened this session. */
  impersonated: boolean;
}

/** Data for setting up an authenticator app: a URL for the QR code, and the secret for typing. */
export interface MfaSetup {
  otpauthUrl: string;
  secret: string;
}
