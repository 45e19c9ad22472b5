import type { AuthAnswer, Role } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { settleSignOut } from '#core/session/signOutOwed.ts';

/** What an invitation says before it is accepted. */
export interface InvitePreview {
  companyName: string;
  /** May be empty. */
  invitedBy: string;
  role: Role;
  email: string;
  /** The invited address has an account already. */
  userExists: boolean;
}

export interface InviteAcceptance {
  token: string;
  name?: string | undefined;
  password?: string | undefined;
}

// A refused link or password says nothing about the session that may be open on this device.
const options = { silent: true };

/** Calls that need no session, only what a person knows or was sent. */
export const publicCalls = {
  sendPasswordLink: (email: string) => api.post('/auth/forgot-password', { email }, options),

  resetPassword: (token: string, password: string) =>
    api.post('/auth/reset-password', { token, password }, options),

  verifyEmail: (token: string) => api.post('/auth/verify-email', { token }, options),

  findInvite: (token: string) =>
    api.get<InvitePreview>(`/auth/invites/${encodeURIComponent(token)}`, {}, options),

  /** The answer is empty when the account still asks for its second step. */
  async acceptInvite(acceptance: InviteAcceptance) {
    await settleSignOut();
    return api.post<AuthAnswer | undefined>('/auth/invites/accept', acceptance, options);
  },

  async openSupportAccess(token: string) {
    await settleSignOut();
    return api.post<AuthAnswer>('/auth/impersonate', { token }, options);
  },
};
