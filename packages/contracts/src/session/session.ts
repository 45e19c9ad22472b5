import type { Company } from '../company/company.ts';
import type { PermissionKey } from '../team/permissions.ts';
import type { Role } from '../team/roles.ts';
import type { ClientType } from './requests.ts';

/** Who is signed in, in which store, and what they may do there. */
export interface SessionRecord {
  user: SessionUser;
  /** Null while no store is chosen. */
  company: Company | null;
  membership: Membership | null;
  companies: CompanyOption[];
  catalog: CatalogSummary | null;
  /** Present while a support agent is using the account. */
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
  /** Two-step verification is on. */
  mfaEnabled: boolean;
}

export interface Membership {
  role: Role;
  /** Checks test this list, never the role. */
  permissions: PermissionKey[];
  /** Null means the store's own limit. */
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
  /** Whether customers can use coupons in it. Absent: a device kept the session before there was this field. */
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

/** The answer of every call that opens a session. */
export interface AuthAnswer {
  me?: SessionRecord;
  /** Only for the mobile shell, which keeps no cookies. */
  token?: string;
  /** The password was right, the code is still to come. */
  mfaRequired?: boolean;
  challengeToken?: string;
}

/** A device on which the user is signed in. */
export interface DeviceSession {
  id: string;
  /** The one that asks. */
  current: boolean;
  /** What the device called itself at the sign-in. May be empty, like the next two. */
  deviceName: string;
  userAgent: string;
  ip: string;
  clientType: ClientType;
  createdAt: string;
  lastSeenAt: string;
  /** Our support is using the account. */
  impersonated: boolean;
}

/** What an authenticator app needs to give codes for an account: as a QR code, and to be typed. */
export interface MfaSetup {
  otpauthUrl: string;
  secret: string;
}
