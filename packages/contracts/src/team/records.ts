import type { PermissionKey } from './permissions.ts';
import type { AssignableRole, Role } from './roles.ts';

export interface TeamMember {
  id: string;
  name: string;
  email: string;
  role: Role;
  permissions: PermissionKey[];
  /** Null: the store's limit applies. */
  maxDiscountPercent: number | null;
  /** Null: the store's default commission applies. */
  commissionPercent: number | null;
  status: 'active' | 'disabled';
  isYou: boolean;
  lastAccessAt: string | null;
  createdAt: string;
}

/** A current or former member, as filters offer them. */
export interface TeamPerson {
  userId: string;
  name: string;
}

/** An invitation that hasn't been accepted yet. */
export interface TeamInvite {
  id: string;
  email: string;
  role: AssignableRole;
  permissions: PermissionKey[];
  maxDiscountPercent: number | null;
  expiresAt: string;
}

/** A new invitation. Only the response that creates it contains the link. */
export interface NewTeamInvite extends TeamInvite {
  inviteUrl: string;
}
