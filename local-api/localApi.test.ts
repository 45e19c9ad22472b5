import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { AuthAnswer, Company, SessionRecord } from '@torvi/contracts';
import { expect, onTestFinished, test, vi } from 'vitest';
import { forgetExpired } from './accounts/forgetExpired.ts';
import { createLink, links } from './accounts/links.ts';
import { sessions } from './accounts/sessions.ts';
import { newTotpSecret } from './accounts/totp.ts';
import { users, userWithEmail } from './accounts/users.ts';
import { demoPassword, fillDemoShop } from './demo/demoShop.ts';
import { startLocalApi } from './server/localApi.ts';
import { daysAgo, testShop } from './testing/testShop.ts';

const shop = testShop();
const { device, signedIn } = shop;
const password = demoPassword();

test('a change of one field changes one field', async () => {
  const call = await signedIn();
  const before = (await call<Company>('GET /company')).body;
  const after = (await call<Company>('PATCH /company', { phone: '1122223333' })).body;
  expect(after).toEqual({ ...before, phone: '1122223333' });

  const pix = { ...before.settings.payment.pix, key: 'outra@loja.example' };
  const { payment } = (await call<Company>('PATCH /company/settings/payment', { pix })).body
    .settings;
  expect(payment).toEqual({ ...before.settings.payment, pix });
});

test('bad input is refused on its field, and nothing is stored', async () => {
  const call = await signedIn();
  const section = { sales: { maxDiscountPercent: 120 }, general: { timezone: 'America/Atlantis' } };
  const sales = await call('PATCH /company/settings/sales', section.sales);
  expect(sales).toMatchObject({
    status: 422,
    body: { error: { details: { fields: { maxDiscountPercent: 'Use no máximo 100' } } } },
  });
  const general = await call('PATCH /company/settings/general', section.general);
  expect(general.body.error.details?.fields).toEqual({ timezone: 'Fuso horário desconhecido' });

  const company = (await call<Company>('GET /company')).body;
  expect(company.settings.sales.maxDiscountPercent).toBe(20);
  expect(company.timezone).toBe('America/Sao_Paulo');
});

test('the days of a store follow the zone of its settings', async () => {
  const call = await signedIn();
  const timezone = 'America/Manaus';
  await call('PATCH /company/settings/general', { timezone });
  expect((await call<SessionRecord>('GET /auth/me')).body.company).toMatchObject({ timezone });
});

test('each call asks for a session, a store and the right', async () => {
  expect((await device()('GET /company')).body.error.code).toBe('UNAUTHENTICATED');
  const seller = await signedIn('vendas@loja.example');
  expect(await seller('PATCH /company', { name: 'Minha loja' })).toMatchObject({
    status: 403,
    body: { error: { code: 'FORBIDDEN' } },
  });
  // Requests from other sites can't have the app's own header, and are refused without it.
  const elsewhere = device({ 'x-requested-with': '' });
  const owner = { email: 'dona@loja.example', password };
  expect((await elsewhere('POST /auth/login', owner)).status).toBe(403);
  expect((await elsewhere('POST /auth/logout')).status).toBe(403);
});

test('nobody can fill the memory of the server', async () => {
  const name = 'x'.repeat(100_000);
  expect((await device()('POST /auth/signup', { name })).status).toBe(413);
  expect((await device()('POST /customers', { name })).status).toBe(401);
  const owner = await signedIn();
  expect((await owner('POST /customers', { name })).status).toBe(422);
  const long = { name: 'x'.repeat(5_000_000) };
  expect((await owner('POST /customers', long)).status).toBe(413);
  expect((await owner('POST /uploads/images', long)).status).toBe(413);
  const file = new FormData();
  file.set('file', new File([long.name], 'logo.png'));
  expect((await owner('POST /company/logo', file)).status).toBe(422);
});

test('guessing a password gets slower, and a wrong one signs nobody out', async () => {
  const call = await signedIn('gerente@loja.example');
  const codes = [];
  for (let attempt = 0; attempt < 6; attempt++) {
    codes.push((await call('POST /auth/reauth', { password: 'errada' })).body.error.code);
  }
  expect(codes).toEqual([...Array(5).fill('VALIDATION'), 'RATE_LIMITED']);
  expect((await call('GET /auth/me')).status).toBe(200);
});

test('strangers who guess keep nobody out, and a device that was signed in before has its own tries', async () => {
  const api = await startLocalApi({ data: 'memory', port: 0, fill: fillDemoShop, proxies: 1 });
  onTestFinished(() => api.close());
  const email = 'dona@loja.example';
  const from = async (address: string, typed: string, cookie = '') => {
    const { status, headers } = await fetch(`${api.url}/api/auth/login`, {
      method: 'POST',
      headers: { 'x-requested-with': 'fetch', 'x-forwarded-for': address, cookie },
      body: JSON.stringify({ email, password: typed }),
    });
    return {
      status,
      cookie: headers
        .getSetCookie()
        .map((each) => each.split(';')[0])
        .join('; '),
    };
  };
  const { cookie } = await from('10.0.0.1', password);
  const device = /torvi_device=[^;]+/.exec(cookie)?.[0];
  for (let attempt = 0; attempt < 5; attempt++)
    await from(`spoofed-${attempt}, 10.0.0.2`, 'errada');

  expect((await from('10.0.0.2', password)).status).toBe(429);
  expect((await from('10.0.0.3', password)).status).toBe(200);
  expect((await from('10.0.0.2', password, device)).status).toBe(200);

  // IPv6 addresses with the same first 48 bits count as one client, whichever notation they use.
  for (const end of [':1', 'a::2', 'a:b:c:d:e', ':ffff:0:1', '0:0:0:0:9'])
    await from(`2001:db8:7:${end}`, 'errada');
  expect((await from('2001:db8:7:9::6', password)).status).toBe(429);
  expect((await from('2001:db8:8::6', password)).status).toBe(200);
  for (let attempt = 0; attempt < 5; attempt++) await from('::ffff:10.0.0.4', 'errada');
  expect((await from('::ffff:10.0.0.5', password)).status).toBe(200);
});

test('guessing many at once, or at many accounts, gets no further', async () => {
  const api = await startLocalApi({ data: 'memory', port: 0 });
  onTestFinished(() => api.close());
  const guess = async (email: string) => {
    const response = await fetch(`${api.url}/api/auth/login`, {
      method: 'POST',
      headers: { 'x-requested-with': 'fetch' },
      body: JSON.stringify({ email, password: 'errada' }),
    });
    return response.status;
  };
  const atOne = await Promise.all(Array.from({ length: 8 }, () => guess('a@loja.example')));
  expect(atOne.filter((status) => status === 422)).toHaveLength(5);
  const atMany = await Promise.all(
    Array.from({ length: 40 }, (_, n) => guess(`${n}@loja.example`)),
  );
  expect(atMany.filter((status) => status === 422)).toHaveLength(25);
});

test('one address opens few stores', async () => {
  const api = await startLocalApi({ data: 'memory', port: 0, fill: fillDemoShop });
  onTestFinished(() => api.close());
  const account = { name: 'Eva', email: 'dona@loja.example', password, storeName: 'Eva' };
  const body = JSON.stringify({ ...account, acceptTerms: true });
  const statuses = [];
  for (let request = 0; request < 11; request++) {
    const headers = { 'x-requested-with': 'fetch' };
    const { status } = await fetch(`${api.url}/api/auth/signup`, { method: 'POST', headers, body });
    statuses.push(status);
  }
  expect(statuses).toEqual([...Array(10).fill(409), 429]);
});

test('a shop is left to the server that has the port', async () => {
  const port = Number(new URL(shop.api.url).port);
  const fill = vi.fn();
  await expect(startLocalApi({ data: 'memory', port, fill })).rejects.toThrow('EADDRINUSE');
  expect(fill).not.toHaveBeenCalled();
});

test('sessions and links that nobody can use any more are removed', async () => {
  const { db } = shop.api;
  await signedIn();
  for (let count = 0; count < 250; count++) createLink(db, 'verify-email', { userId: 'x' });
  const [left] = sessions.all(db);
  sessions.change(db, left?.id ?? '', { lastSeenAt: '2020-01-01T00:00:00.000Z' });
  const before = sessions.all(db).length;
  expect([...forgetExpired(db)]).toHaveLength(1);
  expect(sessions.all(db)).toHaveLength(before - 1);
  expect(links.all(db).some(({ kind }) => kind === 'verify-email')).toBe(true);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 40 * 24 * 60 * 60_000 });
  onTestFinished(() => void vi.useRealTimers());
  // The server pauses after each step, and deletes at most 100 records in one.
  expect([...forgetExpired(db)].length).toBeGreaterThan(3);
  expect([...sessions.all(db), ...links.all(db)]).toEqual([]);
});

test('pages of the named origins may call, and whatever leads to the app has its address', async () => {
  const app = 'https://app.loja.example';
  const api = await startLocalApi({
    data: 'memory',
    port: 0,
    fill: fillDemoShop,
    appOrigin: app,
    otherOrigins: [app],
  });
  onTestFinished(() => api.close());
  const ask = async (origin: string) => {
    const { headers } = await fetch(`${api.url}/api/auth/forgot-password`, {
      method: 'POST',
      headers: { 'x-requested-with': 'fetch', origin },
      body: JSON.stringify({ email: 'dona@loja.example' }),
    });
    return [
      headers.get('access-control-allow-origin'),
      headers.get('access-control-allow-credentials'),
    ];
  };
  expect(await ask(app)).toEqual([app, 'true']);
  expect((await ask('https://outro.example'))[0]).toBeNull();
  expect(api.control.mails[0]?.link).toMatch(`${app}/redefinir-senha`);

  // The app's proxy accepts HTTPS and passes requests on with HTTP. Cookies must still be limited to HTTPS.
  const login = await fetch(`${api.url}/api/auth/login`, {
    method: 'POST',
    headers: { 'x-requested-with': 'fetch' },
    body: JSON.stringify({ email: 'dona@loja.example', password }),
  });
  const cookies = login.headers.getSetCookie();
  expect(cookies).toHaveLength(2);
  for (const cookie of cookies) expect(cookie).toContain('; Secure');
  const headers = { cookie: cookies.map((cookie) => cookie.split(';')[0]).join('; ') };
  const { banners } = await (await fetch(`${api.url}/api/catalog`, { headers })).json();
  expect(banners[0].imageUrl).toMatch(`${app}/media/`);
  expect(api.control.received).toEqual([]);
});

test('the mobile shell gets a token instead of a cookie', async () => {
  const phone = device({ 'x-client-type': 'mobile' });
  const { body } = await phone<AuthAnswer>('POST /auth/login', {
    email: 'dona@loja.example',
    password,
  });
  const withToken = device({ 'x-client-type': 'mobile', authorization: `Bearer ${body.token}` });
  expect((await withToken('GET /auth/me')).status).toBe(200);
  expect((await phone('GET /auth/me')).status).toBe(401);
});

test('a password reset ends every session and works once', async () => {
  const email = 'vendas@loja.example';
  const call = await signedIn(email);
  expect((await call('POST /auth/forgot-password', { email: 'ninguem@loja.example' })).status).toBe(
    204,
  );
  await call('POST /auth/forgot-password', { email });
  const token = new URL(shop.api.control.mails.at(-1)?.link ?? '').searchParams.get('token');
  const reset = { token, password: 'uma senha nova' };
  expect((await call('POST /auth/reset-password', reset)).status).toBe(204);
  expect((await call('GET /auth/me')).status).toBe(401);
  expect((await call('POST /auth/reset-password', reset)).status).toBe(422);
});

test('nobody fills a mailbox by asking for new passwords', async () => {
  const email = 'estoque@loja.example';
  const statuses = [];
  for (let request = 0; request < 6; request++) {
    statuses.push((await device()('POST /auth/forgot-password', { email })).status);
  }
  expect(statuses).toEqual([204, 204, 204, 204, 204, 429]);
});

test('an invitation never opens an account with two-step verification', async () => {
  const user = userWithEmail(shop.api.db, 'caio@loja.example');
  const me = (await (await signedIn())<SessionRecord>('GET /auth/me')).body;
  const token = createLink(shop.api.db, 'invite', {
    companyId: me.company?.id ?? '',
    inviterId: me.user.id,
    email: 'caio@loja.example',
    role: 'seller',
    maxDiscountPercent: null,
  });
  users.change(shop.api.db, user?.id ?? '', { mfaSecret: newTotpSecret() });

  const stranger = device();
  expect((await stranger('POST /auth/invites/accept', { token, password })).body).toEqual({});
  expect((await stranger('GET /auth/me')).status).toBe(401);
});

test('a refused request leaves nothing behind', async () => {
  const call = device();
  const account = {
    name: 'Eva',
    email: 'dona@loja.example',
    password: '12345678',
    storeName: 'Eva',
  };
  const before = users.all(shop.api.db).length;
  const refused = await call('POST /auth/signup', { ...account, acceptTerms: true });
  expect(refused.body.error).toMatchObject({
    code: 'CONFLICT',
    details: { fields: { email: 'Já existe uma conta com este e-mail.' } },
  });
  expect(users.all(shop.api.db)).toHaveLength(before);
});

test('each address of the app opens it, and those for customers say what would be there', async () => {
  const app = mkdtempSync(join(tmpdir(), 'torvi-'));
  onTestFinished(() => rmSync(app, { recursive: true }));
  writeFileSync(join(app, 'index.html'), 'Torvi');
  const api = await startLocalApi({ data: 'memory', port: 0, app });
  onTestFinished(() => api.close());
  const read = async (address: string) => (await fetch(address)).text();
  for (const odd of ['%E0%A4%A', '%00', 'x'.repeat(300)]) {
    expect(await read(`${api.url}/cupons/${odd}`)).toBe('Torvi');
  }

  const { catalog } = (await (await signedIn())<SessionRecord>('GET /auth/me')).body;
  expect(await read(catalog?.url ?? '')).toContain('Aqui o cliente vê o catálogo da loja.');
});

test('when the disk is full, reading goes on, and a write says why it failed', async () => {
  const call = await signedIn();
  const { db } = shop.api;
  const diskFull = Object.assign(new Error('database or disk is full'), { code: 'SQLITE_FULL' });
  for (const { id } of sessions.all(db)) sessions.change(db, id, { lastSeenAt: daysAgo(1) });
  const visit = vi.spyOn(sessions, 'change').mockImplementation(() => {
    throw diskFull;
  });
  onTestFinished(() => visit.mockRestore());
  expect((await call('GET /customers')).status).toBe(200);
  expect(visit).toHaveBeenCalled();

  // No new page fits into the database. Its free pages are too few for so many customers.
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  db.exec('pragma max_page_count = 1');
  onTestFinished(() => {
    told.mockRestore();
    db.exec('pragma max_page_count = 4294967294');
  });
  const contacts = Array.from({ length: 500 }, () => ({ name: 'Eva' }));
  const refused = await call('POST /customers/import', { contacts });
  expect(refused.status).toBe(500);
  expect(refused.body.error.message).toContain('disco do servidor está cheio');
});
