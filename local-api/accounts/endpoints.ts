import { randomUUID } from 'node:crypto';
import {
  type AuditAction,
  acceptInviteSchema,
  businessSegments,
  forgotPasswordSchema,
  impersonateSchema,
  loginSchema,
  mfaSchema,
  reauthSchema,
  resetPasswordSchema,
  signupSchema,
  switchCompanySchema,
  verifyEmailSchema,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import { inTransaction } from '../database/database.ts';
import { addCategory } from '../products/categories.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { Refusal, refuse } from '../server/refusal.ts';
import { createStore } from '../stores/createStore.ts';
import { stores, storesOf } from '../stores/stores.ts';
import { consumeLink, createLink, links, requireValidLink, type StoredLink } from './links.ts';
import { mailPasswordReset, mailVerification } from './mails.ts';
import { makeOwner, members, newMember, putMember } from './members.ts';
import { demandDistinctName, renameUser } from './names.ts';
import { hashPassword, isPassword } from './passwords.ts';
import { limitCredentialAttempts, limitMails, limitNewStores } from './rateLimits.ts';
import { sessionRecord } from './sessionRecord.ts';
import { isRunning, sessions } from './sessions.ts';
import { rememberStore, signIn } from './signIn.ts';
import { verifySecondStepCode, withoutSecondStep } from './twoStep.ts';
import { type StoredUser, users, userWithEmail } from './users.ts';

const confirmationMs = 10 * 60_000;
const supportMs = 30 * 60_000;
const nobodysHash = hashPassword(randomUUID(), 'nobody');

export const accountEndpoints = [
  endpoint('GET /auth/me', { access: 'user' }, (call) => {
    // Extends the lifetime of the session cookie. Browsers delete a cookie that is never renewed, even if it is in use.
    call.newToken = call.token;
    return sessionRecord(call.db, call.session, call.user);
  }),

  endpoint(
    'POST /auth/login',
    {
      access: 'anyone',
      body: loginSchema,
      async prepare(call) {
        const { email, password } = call.body;
        const user = userWithEmail(call.db, email);
        if ((await knowsPassword(call, email, password, user)) && user) return user;
        // This code runs before the request's transaction begins, so the log entry needs a transaction of its own.
        if (user) inTransaction(call.db, () => logOf(call, user, 'auth.login_failed'));
        throw refuse.unprocessable('E-mail ou senha incorretos.');
      },
    },
    (call, { id }) => {
      const { deviceName } = call.body;
      return passFirstStep(call, knownUser(call, id), { deviceName });
    },
  ),

  endpoint('POST /auth/mfa', { access: 'anyone', body: mfaSchema }, (call) => {
    const { challengeToken, code } = call.body;
    const challenge = challengeOf(call, challengeToken);
    const user = knownUser(call, challenge.userId);
    const succeeded = limitCredentialAttempts(call, user.id, user.id);
    if (verifySecondStepCode(call.db, user, code) === 'recovery') {
      logOf(call, user, 'auth.mfa_recovery_used');
    }
    succeeded();
    consumeLink(call.db, challenge);
    return signIn(call, knownUser(call, user.id));
  }),

  endpoint('POST /auth/logout', { access: 'anyone' }, (call) => {
    if (call.isSignedIn) sessions.remove(call.db, call.session.id);
    call.newToken = null;
  }),

  endpoint(
    'POST /auth/signup',
    {
      access: 'anyone',
      body: signupSchema,
      async prepare(call) {
        const { email, password } = call.body;
        limitNewStores(call);
        const known = userWithEmail(call.db, email);
        if (!known) return { passwordHash: await hashPassword(password, email) };
        demandNoStore(call, known);
        if (await knowsPassword(call, email, password, known)) return { known };
        throw refuse.fields({ password: 'Você já tem uma conta: use a senha dela.' });
      },
    },
    (call, { known, passwordHash }) => {
      const { name, email, phone, storeName, segment } = call.body;
      const user = accountOf(call, known, { name, email, passwordHash, phone });
      demandNoStore(call, user);
      const store = createStore(call.db, {
        name: storeName,
        segment,
        phone,
        whatsapp: phone,
        email,
      });
      makeOwner(call.db, user.id, store.id);
      const starting = businessSegments.find((each) => each.value === segment)?.categories ?? [];
      for (const category of starting) addCategory(call.db, store.id, category);
      log(call, 'company.created', { by: { user, companyId: store.id }, of: store });
      return passFirstStep(call, user, { companyId: store.id });
    },
  ),

  endpoint('POST /auth/switch-company', { access: 'user', body: switchCompanySchema }, (call) => {
    const { companyId } = call.body;
    if (!storesOf(call.db, call.user.id).some((store) => store.id === companyId)) {
      throw refuse.notFound('Você não tem acesso a essa loja.');
    }
    sessions.change(call.db, call.session.id, { companyId });
    rememberStore(call, call.user.id, companyId);
  }),

  endpoint(
    'POST /auth/reauth',
    {
      access: 'user',
      body: reauthSchema,
      prepare: (call) => demandPassword(call, call.user, call.body.password),
    },
    (call) => {
      const confirmedUntil = new Date(Date.now() + confirmationMs).toISOString();
      sessions.change(call.db, call.session.id, { confirmedUntil });
    },
  ),

  // Passwords and e-mails ----------------------------------------------------------------------------

  endpoint(
    'POST /auth/forgot-password',
    { access: 'anyone', body: forgotPasswordSchema },
    (call) => {
      limitMails(call, call.body.email);
      // The response is the same for unknown e-mail addresses, so nobody can find out who has an account.
      const user = userWithEmail(call.db, call.body.email);
      if (!user) return;
      mailPasswordReset(call, user);
      logOf(call, user, 'auth.password_reset_requested');
    },
  ),

  endpoint(
    'POST /auth/reset-password',
    {
      access: 'anyone',
      body: resetPasswordSchema,
      prepare({ db, body }) {
        const { userId } = requireValidLink(db, 'reset-password', body.token);
        return hashPassword(body.password, userId);
      },
    },
    (call, passwordHash) => {
      const link = requireValidLink(call.db, 'reset-password', call.body.token);
      const user = knownUser(call, link.userId);
      changePassword(call, user, passwordHash);
      // The link was sent by e-mail, so opening it also verifies the user's e-mail address.
      users.change(call.db, user.id, { emailVerified: true });
      logOf(call, user, 'auth.password_reset');
    },
  ),

  endpoint('POST /auth/verify-email', { access: 'anyone', body: verifyEmailSchema }, (call) => {
    const link = requireValidLink(call.db, 'verify-email', call.body.token);
    consumeLink(call.db, link);
    users.change(call.db, link.userId, { emailVerified: true });
    // Notifies the user's other open pages, which may still ask the user to verify the e-mail address.
    for (const { id } of storesOf(call.db, link.userId)) {
      call.outbox.publish(id, 'member.updated', {}, link.userId);
    }
  }),

  endpoint('POST /auth/resend-verification', { access: 'user' }, (call) => {
    if (call.user.emailVerified) return;
    limitMails(call, call.user.email);
    mailVerification(call, call.user);
  }),

  // Invitations and support --------------------------------------------------------------------------

  endpoint('GET /auth/invites/:token', { access: 'anyone' }, (call) => {
    const invite = requireValidLink(call.db, 'invite', call.params['token'] ?? '');
    return {
      companyName: stores.get(call.db, invite.companyId)?.name,
      invitedBy: users.get(call.db, invite.inviterId)?.name,
      role: invite.role,
      email: invite.email,
      userExists: userWithEmail(call.db, invite.email) !== undefined,
    };
  }),

  endpoint(
    'POST /auth/invites/accept',
    {
      access: 'anyone',
      body: acceptInviteSchema,
      async prepare(call) {
        const { token, password } = call.body;
        const { email, companyId } = requireValidLink(call.db, 'invite', token);
        const known = userWithEmail(call.db, email);
        if (!known) return { passwordHash: password && (await hashPassword(password, companyId)) };
        if (!isSignedInAs(call, known)) await demandPassword(call, known, password);
        return { known };
      },
    },
    (call, { known, passwordHash }) => {
      const invite = requireValidLink(call.db, 'invite', call.body.token);
      const { name } = call.body;
      const account = accountOf(call, known, { name, email: invite.email, passwordHash });
      const user = name ? renameUser(call, account, name) : account;
      consumeLink(call.db, invite);
      joinStore(call, user, invite);
      const { companyId, role } = invite;
      log(call, 'team.invite_accepted', { by: { user, companyId }, facts: { role } });
      if (isSignedInAs(call, user)) {
        const session = sessions.change(call.db, call.session.id, { companyId: invite.companyId });
        return { me: sessionRecord(call.db, session, user) };
      }
      // The invitation link can't replace the code for two-step verification, because the inviter knows the link too.
      // Users with two-step verification therefore have to sign in afterwards.
      return user.mfaSecret === null ? signIn(call, user, { companyId: invite.companyId }) : {};
    },
  ),

  endpoint('POST /auth/impersonate', { access: 'anyone', body: impersonateSchema }, (call) => {
    const link = requireValidLink(call.db, 'support', call.body.token);
    const { companyId, adminName } = link;
    if (!stores.get(call.db, companyId)?.allowSupportAccess) {
      throw refuse.unprocessable('A loja não permite o acesso do suporte.');
    }
    consumeLink(call.db, link);
    const expiresAt = new Date(Date.now() + supportMs).toISOString();
    const impersonation = { adminName, expiresAt };
    return signIn(call, knownUser(call, link.userId), { companyId, impersonation });
  }),
];

/** Refuses a sensitive action unless the user has confirmed the password in the last 10 minutes. */
export function demandReauthentication(call: Call) {
  const { confirmedUntil } = call.session;
  if (confirmedUntil === null || Date.parse(confirmedUntil) < Date.now()) {
    throw new Refusal(403, 'REAUTH_REQUIRED', 'Confirme sua senha para continuar.');
  }
}

function challengeOf(call: Call, token: string) {
  try {
    return requireValidLink(call.db, 'second-step', token);
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure;
    throw new Refusal(
      401,
      'SESSION_EXPIRED',
      'O prazo para digitar o código acabou. Entre de novo.',
    );
  }
}

/** Logs an action that concerns the user's account, in the log of the store that the user opened last. */
function logOf(call: Call, user: StoredUser, action: AuditAction) {
  log(call, action, { by: { user, companyId: user.lastCompanyId } });
}

function knownUser(call: Call, id: string): StoredUser {
  const user = users.get(call.db, id);
  if (!user) throw refuse.notFound('Esta conta não existe mais.');
  return user;
}

const isSignedInAs = (call: Call, { id }: StoredUser) => call.isSignedIn && call.user.id === id;

interface NewUser {
  name: string | null;
  email: string;
  passwordHash: string | undefined;
  phone?: string | null;
}

/**
 * Returns the known user, or creates a new one. Sends a verification e-mail if the address isn't verified yet.
 * Accepting an invitation doesn't verify the address, because the inviter may have given the user the link in person.
 */
function accountOf(call: Call, known: StoredUser | undefined, account: NewUser): StoredUser {
  const user = known ? knownUser(call, known.id) : addUser(call, account);
  if (!user.emailVerified) mailVerification(call, user);
  return user;
}

function addUser(call: Call, { name, email, passwordHash, phone = null }: NewUser): StoredUser {
  if (!name) throw refuse.fields({ name: 'Informe seu nome' });
  if (!passwordHash) throw refuse.fields({ password: 'Crie uma senha' });
  if (userWithEmail(call.db, email)) throw emailIsTaken();
  const id = randomUUID();
  demandDistinctName(call.db, { id, name }, []);
  return users.put(call.db, {
    id,
    name,
    email,
    phone,
    passwordHash,
    ...withoutSecondStep,
    emailVerified: false,
    lastCompanyId: null,
  });
}

/**
 * Refuses to create a store for a user who already belongs to a store. Users who have left or deleted all their stores
 * may sign up again.
 */
function demandNoStore(call: Call, { id }: StoredUser) {
  if (storesOf(call.db, id).length > 0) throw emailIsTaken();
}

function emailIsTaken(): Refusal {
  const message = 'Já existe uma conta com este e-mail.';
  return refuse.conflict(message, { fields: { email: message } });
}

/** Signs in a user who entered the right password. If two-step verification is on, asks for a code first. */
function passFirstStep(call: Call, user: StoredUser, session: Parameters<typeof signIn>[2]) {
  if (user.mfaSecret === null) return signIn(call, user, session);
  const challengeToken = createLink(call.db, 'second-step', { userId: user.id });
  return { mfaRequired: true, challengeToken };
}

export async function demandPassword(
  call: Call,
  user: StoredUser,
  password: string | undefined,
  field = 'password',
) {
  if (await knowsPassword(call, user.email, password, user)) return;
  throw refuse.fields({ [field]: 'Senha incorreta.' });
}

async function knowsPassword(
  call: Call,
  email: string,
  password = '',
  user: StoredUser | undefined,
): Promise<boolean> {
  const succeeded = limitCredentialAttempts(call, email, user?.id);
  // For an unknown e-mail address, the password is compared with a random hash. Otherwise, a faster response would
  // reveal that the address has no account.
  const hash = user?.passwordHash ?? (await nobodysHash);
  const isRight = await isPassword(password, hash, email);
  if (isRight) succeeded();
  return isRight;
}

/**
 * Adds the invited user to the store. An active membership isn't changed. A removed member gets the role and
 * permissions of the invitation, not the former ones.
 */
function joinStore(call: Call, user: StoredUser, invite: StoredLink<'invite'>) {
  const { id: userId } = user;
  const { companyId, role, permissions = [], maxDiscountPercent } = invite;
  const former = members.first(call.db, { userId, companyId });
  if (former && !former.removedAt) return;
  demandDistinctName(call.db, user, [companyId]);
  const member = newMember({ companyId, userId, role, permissions });
  putMember(call, { ...member, id: former?.id ?? member.id, maxDiscountPercent });
}

/**
 * Changes the password, signs the user out on all other devices, and voids open reset links and unfinished sign-ins.
 */
export function changePassword(
  call: Call,
  user: StoredUser,
  passwordHash: string,
  keptSessionId?: string,
) {
  users.change(call.db, user.id, { passwordHash });
  endSessionsOf(call, user, keptSessionId);
  for (const link of links.find(call.db, { kind: ['reset-password', 'second-step'] })) {
    if ('userId' in link && link.userId === user.id) links.remove(call.db, link.id);
  }
}

/**
 * Signs the user out on all devices, except in the session `exceptId`. Returns the number of sessions that were active.
 */
export function endSessionsOf(call: Call, user: StoredUser, exceptId?: string): number {
  const ended = sessions
    .find(call.db, { userId: user.id })
    .filter((session) => session.id !== exceptId);
  for (const session of ended) sessions.remove(call.db, session.id);
  return ended.filter(isRunning).length;
}
