import type { PermissionKey } from './permissions.ts';
import type { AssignableRole, Role } from './roles.ts';

/** Someone who belongs to the store, as those who manage its team see them. */
export interface TeamMember {
  id: string;
  name: string;
  email: string;
  role: Role;
  permissions: PermissionKey[];
  /** Null means the store's own limit. */
  maxDiscountPercent: number | null;
  /** Null means the store's usual commission. */
  commissionPercent: number | null;
  status: 'active' | 'disabled';
  /** The record of whoever asks. */
  isYou: boolean;
  lastAccessAt: string | null;
  createdAt: string;
}

/** An invitation that nobody has accepted yet. */
export interface TeamInvite {
  id: string;
  email: string;
  role: AssignableRole;
  permissions: PermissionKey[];
  maxDiscountPercent: number | null;
  expiresAt: string;
}

/** Only the answer that creates it tells the link. */
export interface NewTeamInvite extends TeamInvite {
  inviteUrl: string;
}
