import type { Call } from '../server/call.ts';
import type { Endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';

/** What would take the shop's data along, outlast the visit of our support, leave that shop, or speak for the user. */
const closed = [
  / \/auth\/(switch-company|reauth|invites\/accept)$/,
  / \/auth\/(profile|change-password|resend-verification|mfa\/.+)$/,
  /^(POST|DELETE) \/auth\/sessions\//,
  / \/company\/(support-access|data-export|deletion)$/,
  /^(POST|PUT|PATCH|DELETE) \/team\//,
  /^GET \/exports\/:type$/,
];

/** The shop lets our support in to help, and no further. */
export function demandAllowedForSupport(call: Call, { method, path }: Endpoint) {
  if (!call.isSignedIn || !call.session.impersonation) return;
  if (!closed.some((address) => address.test(`${method} ${path}`))) return;
  throw refuse.forbidden('O suporte não pode fazer isso durante o acesso à loja.');
}
