import type { AuthAnswer, Role } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { settleSignOut } from '#core/session/signOutOwed.ts';

export interface InvitePreview {
  companyName: string;
  /** Name of the user who sent the invitation. May be empty. */
  invitedBy: string;
  role: Role;
  email: string;
  /** Whether the invited e-mail address already has an account. */
  userExists: boolean;
}

export interface InviteAcceptance {
  token: string;
  name?: string | undefined;
  password?: string | undefined;
}

// An invalid link or password must not end the session that may be open on this device.
const options = { silent: true };

/** Requests that need no session, only a password or a token from a link. */
export const publicCalls = {
  sendPasswordLink: (email: string) => api.post('/auth/forgot-password', { email }, options),

  resetPassword: (token: string, password: string) =>
    api.post('/auth/reset-password', { token, password }, options),

  verifyEmail: (token: string) => api.post('/auth/verify-email', { token }, options),

  findInvite: (token: string) =>
    api.get<InvitePreview>(`/auth/invites/${encodeURIComponent(token)}`, {}, options),

  /** Accepts an invitation. Undefined: the account has two-step verification, and has to sign in separately. */
  async acceptInvite(acceptance: InviteAcceptance) {
    await settleSignOut();
    return api.post<AuthAnswer | undefined>('/auth/invites/accept', acceptance, options);
  },

  async openSupportAccess(token: string) {
    await settleSignOut();
    return api.post<AuthAnswer>('/auth/impersonate', { token }, options);
  },
};
