import type { Company } from '../company/company.ts';
import type { PermissionKey } from '../team/permissions.ts';
import type { Role } from '../team/roles.ts';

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

export interface CatalogSummary {
  url: string;
  isPublished: boolean;
}

export interface ImpersonationInfo {
  adminName: string;
  expiresAt: string;
}

export type AnnouncementLevel = 'info' | 'success' | 'warning' | 'critical';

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
