import {
  changePasswordSchema,
  type DeviceSession,
  type MfaSetup,
  mfaDisableSchema,
  mfaEnableSchema,
  profileUpdateSchema,
} from '@torvi/contracts';
import { encrypt } from '../database/secrets.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import {
  changePassword,
  demandPassword,
  demandReauthentication,
  endSessionsOf,
} from './endpoints.ts';
import { renameUser } from './names.ts';
import { hashPassword } from './passwords.ts';
import { limitCredentialAttempts } from './rateLimits.ts';
import { isRunning, type StoredSession, sessions } from './sessions.ts';
import { newTotpSecret } from './totp.ts';
import {
  demandAppCode,
  hashRecoveryCode,
  newRecoveryCodes,
  otpauthUrl,
  verifySecondStepCode,
  withoutSecondStep,
} from './twoStep.ts';
import { type StoredUser, users } from './users.ts';

const access = 'user';

/** Endpoints for the user's own account, whichever store is open. */
export const securityEndpoints = [
  endpoint('PATCH /auth/profile', { access, body: profileUpdateSchema }, (call) => {
    const { name, phone } = call.body;
    renameUser(call, call.user, name);
    if (phone !== undefined) users.change(call.db, call.user.id, { phone: phone || null });
  }),

  endpoint(
    'POST /auth/change-password',
    {
      access,
      body: changePasswordSchema,
      async prepare(call) {
        const { currentPassword, newPassword } = call.body;
        await demandPassword(call, call.user, currentPassword, 'currentPassword');
        return hashPassword(newPassword, call.user.email);
      },
    },
    (call, passwordHash) => changePassword(call, call.user, passwordHash, call.session.id),
  ),

  // Two-step verification ----------------------------------------------------------------------------

  endpoint('POST /auth/mfa/setup', { access }, (call): MfaSetup => {
    const user = demandOwner(call);
    if (user.mfaSecret !== null) {
      throw refuse.conflict('A verificação em duas etapas já está ativada.');
    }
    const secret = newTotpSecret();
    users.change(call.db, user.id, { nextMfaSecret: encrypt(call.db, secret) });
    return { otpauthUrl: otpauthUrl(user, secret), secret };
  }),

  endpoint('POST /auth/mfa/enable', { access, body: mfaEnableSchema }, (call) => {
    const user = demandOwner(call);
    // After a lost response, the app sends this request again and gets new recovery codes, which replace the lost ones.
    const mfaSecret = user.mfaSecret ?? user.nextMfaSecret;
    if (!mfaSecret) throw refuse.unprocessable('Comece de novo para gerar outro QR Code.');
    const succeeded = limitCredentialAttempts(call, user.id, user.id);
    const step = demandAppCode(call.db, call.body.code, mfaSecret);
    const lastCodeStep = Math.max(step, user.lastCodeStep ?? 0);
    succeeded();
    const codes = newRecoveryCodes();
    const recoveryCodes = codes.map(hashRecoveryCode);
    users.change(call.db, user.id, {
      mfaSecret,
      nextMfaSecret: null,
      recoveryCodes,
      lastCodeStep,
    });
    return { recoveryCodes: codes };
  }),

  endpoint(
    'POST /auth/mfa/disable',
    {
      access,
      body: mfaDisableSchema,
      prepare: (call) => demandPassword(call, call.user, call.body.password),
    },
    (call) => {
      const { user } = call;
      const succeeded = limitCredentialAttempts(call, user.id, user.id);
      verifySecondStepCode(call.db, user, call.body.code);
      succeeded();
      users.change(call.db, user.id, withoutSecondStep);
    },
  ),

  // Devices ------------------------------------------------------------------------------------------

  endpoint('GET /auth/sessions', { access }, (call) =>
    sessions
      .find(call.db, { userId: call.user.id })
      .filter(isRunning)
      .map((session) => deviceSession(session, call))
      .sort(
        (a, b) => Number(b.current) - Number(a.current) || b.lastSeenAt.localeCompare(a.lastSeenAt),
      ),
  ),

  endpoint('DELETE /auth/sessions/:id', { access }, (call) => {
    const session = sessions.get(call.db, call.params['id']);
    if (session?.userId !== call.user.id) throw refuse.notFound('Sessão não encontrada.');
    sessions.remove(call.db, session.id);
  }),

  endpoint('POST /auth/sessions/revoke-others', { access }, (call) => ({
    count: endSessionsOf(call, call.user, call.session.id),
  })),
];

/**
 * Requires a verified e-mail and a recently confirmed password. Otherwise a stranger could sign up with somebody's
 * e-mail address and lock its owner out with two-step verification.
 */
function demandOwner(call: Call): StoredUser {
  const { user } = call;
  if (!user.emailVerified) throw refuse.unprocessable('Confirme seu e-mail antes.');
  demandReauthentication(call);
  return user;
}

function deviceSession(session: StoredSession, call: Call): DeviceSession {
  const { id, deviceName, userAgent, clientType, ip, createdAt, lastSeenAt } = session;
  return {
    id,
    current: id === call.session.id,
    deviceName: deviceName ?? '',
    userAgent,
    clientType,
    ip,
    createdAt,
    lastSeenAt,
    impersonated: session.impersonation !== null,
  };
}
