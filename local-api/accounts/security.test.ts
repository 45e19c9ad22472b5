import { appendFileSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type {
  AuditEntry,
  AuthAnswer,
  DeviceSession,
  MfaSetup,
  PagedList,
  SessionRecord,
} from '@torvi/contracts';
import { expect, onTestFinished, test, vi } from 'vitest';
import { encrypt } from '../database/secrets.ts';
import { demoPassword, fillDemoShop } from '../demo/demoShop.ts';
import { startLocalApi } from '../server/localApi.ts';
import { stores } from '../stores/stores.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { links } from './links.ts';
import { makeOwner } from './members.ts';
import { sessions } from './sessions.ts';
import { newTotpSecret, totpCode } from './totp.ts';
import { demandAppCode } from './twoStep.ts';
import { users, userWithEmail } from './users.ts';

const shop = testShop();
const password = demoPassword();

test('two-step verification asks for a code of the app, or for each recovery code once', async () => {
  const email = 'caio@loja.example';
  const user = await shop.signedIn(email);
  expect((await user('POST /auth/mfa/setup')).body.error.code).toBe('REAUTH_REQUIRED');
  await user('POST /auth/reauth', { password });
  const { secret, otpauthUrl } = (await user<MfaSetup>('POST /auth/mfa/setup')).body;
  expect(new URL(otpauthUrl).searchParams.get('secret')).toBe(secret);

  const enable = async (typed?: string) =>
    (await user<{ recoveryCodes: string[] }>('POST /auth/mfa/enable', { code: typed })).body;
  const now = Date.now();
  // The code of the next 30 seconds is accepted too, for phones whose clock is fast.
  const [code, nextCode] = [totpCode(secret, now), totpCode(secret, now + 30_000)];
  const wrong = ['000000', '111111', '222222'].find((each) => ![code, nextCode].includes(each));
  expect((await enable(wrong)).error).toMatchObject({ code: 'VALIDATION' });
  expect((await user<SessionRecord>('GET /auth/me')).body.user.mfaEnabled).toBe(false);

  // The app repeats the request after a lost response: it gets new recovery codes, and the first ones become invalid.
  const { recoveryCodes: lost } = await enable(code);
  const { recoveryCodes } = await enable(code);
  expect(new Set([...lost, ...recoveryCodes]).size).toBe(20);
  expect((await user('POST /auth/mfa/setup')).status).toBe(409);

  const enter = async (typed = '') => {
    const device = shop.device();
    const { body } = await device<AuthAnswer>('POST /auth/login', { email, password });
    expect(body).toEqual({ mfaRequired: true, challengeToken: expect.any(String) });
    const { challengeToken } = body;
    return (await device('POST /auth/mfa', { challengeToken, code: typed })).status;
  };
  // The code that enabled two-step verification can't be used a second time.
  expect(await enter(code)).toBe(422);
  expect(await enter(nextCode)).toBe(200);
  expect(await enter(nextCode)).toBe(422);
  expect(await enter(recoveryCodes[0]?.replaceAll('-', ''))).toBe(200);
  expect(await enter(recoveryCodes[0])).toBe(422);
  expect(await enter(lost[1])).toBe(422);

  const disable = (proof: object) => user('POST /auth/mfa/disable', proof);
  const unused = recoveryCodes[1];
  for (const proof of [
    { password: 'adivinhada', code: unused },
    { password, code: wrong },
  ]) {
    expect((await disable(proof)).body.error).toMatchObject({ code: 'VALIDATION' });
  }
  expect((await disable({ password, code: unused })).status).toBe(204);
  const { body } = await shop.device()<AuthAnswer>('POST /auth/login', { email, password });
  expect(body.me?.user.mfaEnabled).toBe(false);
});

test('a code that comes too late asks to sign in again, but a fault of the server does not', async () => {
  const late = { challengeToken: 'x'.repeat(10), code: '000000' };
  const enter = () => shop.device()('POST /auth/mfa', late);
  expect((await enter()).body.error.code).toBe('SESSION_EXPIRED');

  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const reading = vi.spyOn(links, 'get').mockImplementation(() => {
    throw new Error('disk I/O error');
  });
  onTestFinished(() => {
    told.mockRestore();
    reading.mockRestore();
  });
  expect((await enter()).body.error.code).toBe('INTERNAL');
});

test('a new password signs out all other devices, which their list shows', async () => {
  const email = 'gerente@loja.example';
  const here = await shop.signedIn(email);
  const others = [
    await shop.signedIn(email),
    await shop.signedIn(email),
    await shop.signedIn(email),
  ];
  const list = async () => (await here<DeviceSession[]>('GET /auth/sessions')).body;
  const devices = await list();
  expect(devices.map(({ current }) => current)).toEqual([true, false, false, false]);

  const stranger = await shop.signedIn('vendas@loja.example');
  expect((await stranger(`DELETE /auth/sessions/${devices[1]?.id}`)).status).toBe(404);
  expect((await here(`DELETE /auth/sessions/${devices[1]?.id}`)).status).toBe(204);
  expect(await list()).toHaveLength(3);

  // Changing the password must also void reset links that were requested before, because somebody else may have one.
  await shop.device()('POST /auth/forgot-password', { email });
  const { searchParams } = new URL(shop.api.control.mails.at(-1)?.link ?? '');
  const reset = { token: searchParams.get('token'), password: 'de outra pessoa' };

  const newPassword = 'uma senha nova';
  const change = (currentPassword: string) =>
    here('POST /auth/change-password', { currentPassword, newPassword });
  expect((await change('adivinhada')).body.error).toMatchObject({
    code: 'VALIDATION',
    details: { fields: { currentPassword: 'Senha incorreta.' } },
  });
  expect((await change(password)).status).toBe(204);
  expect(await list()).toMatchObject([{ current: true }]);
  for (const other of others) expect((await other('GET /auth/me')).status).toBe(401);
  expect((await shop.device()('POST /auth/reset-password', reset)).status).toBe(422);
  const login = (typed: string) => shop.device()('POST /auth/login', { email, password: typed });
  expect([(await login(password)).status, (await login(newPassword)).status]).toEqual([422, 200]);

  const owner = await shop.signedIn();
  const { items } = (await owner<PagedList<AuditEntry>>('GET /audit?action=auth.')).body;
  const told = items.map(({ action }) => action);
  expect(told).toEqual(expect.arrayContaining(['auth.password_changed', 'auth.session_revoked']));
});

test('a device stays signed in for as long as it is used', async () => {
  const call = (address: string, cookie = '', body?: object) =>
    fetch(`${shop.api.url}/api/auth/${address}`, {
      headers: { 'x-requested-with': 'fetch', cookie },
      ...(body && { method: 'POST', body: JSON.stringify(body) }),
    });
  const sessionCookie = ({ headers }: Response) =>
    headers.getSetCookie().find((cookie) => cookie.startsWith('torvi_session')) ?? '';
  const account = { email: 'caio@loja.example', password };
  const first = sessionCookie(await call('login', '', account));
  expect(first).toContain(`Max-Age=${400 * 24 * 60 * 60};`);
  // The response sets the cookie again, because cookies from earlier versions expire after 30 days.
  expect(sessionCookie(await call('me', first))).toBe(first);

  const second = sessionCookie(await call('login', first, account));
  expect((await call('me', first)).status).toBe(401);
  const { db } = shop.api;
  const lastSeen = (days: number) => {
    for (const { id } of sessions.all(db)) sessions.change(db, id, { lastSeenAt: daysAgo(days) });
  };
  lastSeen(29);
  expect((await call('me', second)).status).toBe(200);
  lastSeen(31);
  expect((await call('me', second)).status).toBe(401);
});

test('only who has confirmed an address can ask for a second step, and no new password lifts it', async () => {
  const { db, control } = shop.api;
  const tokenFor = (email: string) => {
    const mail = control.mails.findLast(({ to }) => to === email);
    return new URL(mail?.link ?? '').searchParams.get('token');
  };
  /** Sets a new password through the link in the e-mail, and returns the response to a sign-in with it. */
  const withNewPassword = async (email: string) => {
    await shop.device()('POST /auth/forgot-password', { email });
    const account = { email, password: 'a senha da dona' };
    const reset = { token: tokenFor(email), password: account.password };
    expect((await shop.device()('POST /auth/reset-password', reset)).status).toBe(204);
    return (await shop.device()<AuthAnswer>('POST /auth/login', account)).body;
  };
  const signUp = async (email: string) => {
    const call = shop.device();
    const account = { name: 'Eva', email, password, storeName: 'Loja da Eva', acceptTerms: true };
    await call('POST /auth/signup', account);
    await call('POST /auth/reauth', { password });
    return call;
  };

  // A stranger has signed up with Lia's e-mail address.
  const stranger = await signUp('lia@loja.example');
  const { error } = (await stranger('POST /auth/mfa/setup')).body;
  expect(error.message).toBe('Confirme seu e-mail antes.');
  // Earlier versions allowed users to begin setting up two-step verification without a verified e-mail address.
  const { id = '' } = userWithEmail(db, 'lia@loja.example') ?? {};
  const secret = newTotpSecret();
  users.change(db, id, { nextMfaSecret: encrypt(db, secret) });
  const code = totpCode(secret);
  expect((await stranger('POST /auth/mfa/enable', { code })).body.error).toEqual({
    ...error,
    requestId: expect.any(String),
  });
  const { me } = await withNewPassword('lia@loja.example');
  expect(me?.user).toMatchObject({ emailVerified: true, mfaEnabled: false });
  expect((await stranger('GET /auth/me')).status).toBe(401);

  const rosa = await signUp('rosa@loja.example');
  await rosa('POST /auth/verify-email', { token: tokenFor('rosa@loja.example') });
  const setup = (await rosa<MfaSetup>('POST /auth/mfa/setup')).body;
  const proof = { code: totpCode(setup.secret) };
  expect((await rosa('POST /auth/mfa/enable', proof)).status).toBe(200);
  expect(await withNewPassword('rosa@loja.example')).toMatchObject({ mfaRequired: true });

  // Users who enabled two-step verification before a verified e-mail was required keep it, and can sign in with it.
  await signUp('ines@loja.example');
  const ines = userWithEmail(db, 'ines@loja.example');
  users.change(db, ines?.id ?? '', { mfaSecret: encrypt(db, secret) });
  const { challengeToken } = await withNewPassword('ines@loja.example');
  const second = await shop.device()<AuthAnswer>('POST /auth/mfa', { challengeToken, code });
  expect(second.body.me?.user).toMatchObject({ emailVerified: true, mfaEnabled: true });
});

test('who has no store left opens a new one with the same account', async () => {
  const { db } = shop.api;
  const account = { name: 'Ivo', email: 'ivo@loja.example', password, acceptTerms: true };
  const open = (storeName: string, change = {}) =>
    shop.device()<AuthAnswer>('POST /auth/signup', { ...account, storeName, ...change });
  const { me } = (await open('Primeira')).body;
  expect((await open('Segunda')).status).toBe(409);

  stores.remove(db, me?.company?.id ?? '');
  const fields = { password: expect.stringContaining('use a senha dela') };
  expect((await open('Segunda', { password: 'adivinhada' })).body.error.details).toEqual({
    fields,
  });
  const { body } = await open('Segunda');
  expect(body.me).toMatchObject({ user: { id: me?.user.id }, company: { name: 'Segunda' } });

  stores.remove(db, body.me?.company?.id ?? '');
  users.change(db, me?.user.id ?? '', { mfaSecret: newTotpSecret() });
  expect((await open('Terceira')).body).toMatchObject({ mfaRequired: true });
});

test('each device opens the store that its user had open there, or else a colleague', async () => {
  const account = { email: 'dona@loja.example', password };
  const till = await shop.signedIn();
  const { company, companies } = (await till<SessionRecord>('GET /auth/me')).body;
  const other = companies.find(({ id }) => id !== company?.id)?.id;
  await till('POST /auth/switch-company', { companyId: other });
  await till('POST /auth/logout');
  const phone = await shop.signedIn();
  await phone('POST /auth/switch-company', { companyId: company?.id });

  const storeOf = async (sent: object) =>
    (await till<AuthAnswer>('POST /auth/login', sent)).body.me?.company?.id;
  expect(await storeOf(account)).toBe(other);

  const { db } = shop.api;
  const email = 'vendas@loja.example';
  makeOwner(db, userWithEmail(db, email)?.id ?? '', other ?? '');
  expect(await storeOf({ ...account, email })).toBe(other);
});

test('a profile keeps what was not sent', async () => {
  const user = await shop.signedIn('vendas@loja.example');
  const profile = async (change: object) => {
    await user('PATCH /auth/profile', change);
    return (await user<SessionRecord>('GET /auth/me')).body.user;
  };
  await profile({ name: ' Rita Prado ', phone: '11987654321' });
  expect(await profile({ name: 'Rita' })).toMatchObject({ name: 'Rita', phone: '11987654321' });
  expect(await profile({ name: ' ', phone: null })).toMatchObject({ phone: '11987654321' });
  expect(await profile({ name: 'Rita', phone: null })).toMatchObject({ phone: null });
});

test('the secrets of authenticator apps can be read with the key alone, also those of earlier days', async ({
  skip,
}) => {
  skip(process.platform === 'win32', 'no rights of files, and those of a closed database stay');
  const data = mkdtempSync(join(tmpdir(), 'torvi-'));
  onTestFinished(() => rmSync(data, { recursive: true }));
  const secret = newTotpSecret();
  const before = await startLocalApi({ data, port: 0, fill: fillDemoShop });
  const owner = userWithEmail(before.db, 'dona@loja.example');
  users.change(before.db, owner?.id ?? '', { mfaSecret: secret });
  await before.close();
  // An editor has added a line break.
  appendFileSync(join(data, 'torvi.key'), '\n');

  const { db, close } = await startLocalApi({ data, port: 0 });
  for (const file of readdirSync(data)) {
    expect(readFileSync(join(data, file)).includes(secret), file).toBe(false);
  }
  expect(statSync(join(data, 'torvi.key')).mode & 0o077).toBe(0);
  const kept = userWithEmail(db, 'dona@loja.example')?.mfaSecret ?? '';
  expect(demandAppCode(db, totpCode(secret), kept)).toBeGreaterThan(0);
  await close();

  // Only the database is kept, as in a backup without the key file. The server reports this and creates no new key.
  for (const name of readdirSync(data)) if (name !== 'torvi.db') rmSync(join(data, name));
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => told.mockRestore());
  const without = await startLocalApi({ data, port: 0 });
  onTestFinished(without.close);
  expect(told).toHaveBeenCalledWith(expect.stringContaining('foram gravados com outra chave'));
  expect(readdirSync(data)).not.toContain('torvi.key');
  expect(userWithEmail(without.db, 'dona@loja.example')?.mfaSecret).toBe(kept);
  expect(() => demandAppCode(without.db, totpCode(secret), kept)).toThrow('código de recuperação');
});
