import type { Call } from '../server/call.ts';
import type { Endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';

/**
 * Requests that support staff can't make in a store: exporting its data, deleting it, opening other stores, and
 * changing the user's account, the team or the support access.
 */
const closed = [
  / \/auth\/(switch-company|reauth|invites\/accept)$/,
  / \/auth\/(profile|change-password|resend-verification|mfa\/.+)$/,
  /^(POST|DELETE) \/auth\/sessions\//,
  / \/company\/(support-access|data-export|deletion)$/,
  /^(POST|PUT|PATCH|DELETE) \/team\//,
  /^GET \/exports\/:type$/,
];

/** Refuses a request of support staff if it is on the list above. */
export function demandAllowedForSupport(call: Call, { method, path }: Endpoint) {
  if (!call.isSignedIn || !call.session.impersonation) return;
  if (!closed.some((address) => address.test(`${method} ${path}`))) return;
  throw refuse.forbidden('O suporte não pode fazer isso durante o acesso à loja.');
}
