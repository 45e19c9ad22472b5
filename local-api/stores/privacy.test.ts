import {
  type AuditEntry,
  type Company,
  type PagedList,
  type SessionRecord,
  storeHeader,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { createLink } from '../accounts/links.ts';
import { userWithEmail } from '../accounts/users.ts';
import { auditLog } from '../audit/auditLog.ts';
import { demoPassword } from '../demo/demoShop.ts';
import { orders } from '../orders/orders.ts';
import { testShop } from '../testing/testShop.ts';
import { deleteDueStores } from './deleteDueStores.ts';
import { exportStore } from './exportStore.ts';
import { stores } from './stores.ts';

const shop = testShop();
const password = demoPassword();

test('support helps in the shop, takes nothing along and leaves when told to', async () => {
  const owner = await shop.signedIn();
  await owner('PATCH /company/support-access', { allow: true });
  const { company, companies, user } = (await owner<SessionRecord>('GET /auth/me')).body;
  const purpose = { companyId: company?.id ?? '', userId: user.id, adminName: 'Nina' };
  const support = shop.device();
  await support('POST /auth/impersonate', { token: createLink(shop.api.db, 'support', purpose) });

  expect((await support('POST /categories', { name: 'Meias' })).status).toBe(200);
  const { items } = (await owner<PagedList<AuditEntry>>('GET /audit')).body;
  expect(items[0]).toMatchObject({ actorType: 'admin', actorName: 'Nina', summary: 'Meias' });
  for (const closed of [
    'GET /company/data-export',
    'POST /company/deletion',
    'PATCH /company/support-access',
    'DELETE /auth/sessions/any',
    'POST /auth/resend-verification',
    'POST /auth/invites/accept',
    'POST /auth/reauth',
  ]) {
    const body = closed.startsWith('GET') ? undefined : {};
    expect((await support(closed, body)).status, closed).toBe(403);
  }

  // The owner's other store hasn't allowed support staff to enter.
  const elsewhere = companies.find(({ id }) => id !== company?.id);
  const move = await support('POST /auth/switch-company', { companyId: elsewhere?.id });
  expect([elsewhere?.name, move.status]).toEqual(['Compasso Praia', 403]);
  expect((await support<SessionRecord>('GET /auth/me')).body.companies).toHaveLength(1);

  await owner('PATCH /company/support-access', { allow: false });
  expect((await support('GET /company')).status).toBe(401);
});

test('a sale made offline in another store stays on the device that support uses', async () => {
  const owner = await shop.signedIn();
  await owner('PATCH /company/support-access', { allow: true });
  const { company, companies, user } = (await owner<SessionRecord>('GET /auth/me')).body;
  const other = companies.find(({ id }) => id !== company?.id);
  const purpose = { companyId: company?.id ?? '', userId: user.id, adminName: 'Nina' };
  // The device's page still shows the store that was open before.
  const device = shop.device({ [storeHeader]: `${other?.id}` });
  await device('POST /auth/impersonate', { token: createLink(shop.api.db, 'support', purpose) });
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  const sale = { clientRequestId: 'made-offline', items, payments: [] };
  expect((await device('POST /orders/sync', { orders: [sale] })).status).toBe(403);

  // The page finds out which store is open, and can leave it.
  expect((await device<SessionRecord>('GET /auth/me')).body.company?.id).toBe(company?.id);
  expect((await device('POST /auth/logout')).status).toBe(204);
});

test('the owner takes all data along, without what opens anything', async () => {
  const owner = await shop.signedIn();
  const customers = (await owner<PagedList<{ id: string }>>('GET /customers?pageSize=1')).body;
  await owner(`POST /customers/${customers.items[0]?.id}/statement-link`, {});
  const copy = (await owner<Record<string, object[]>>('GET /company/data-export')).body;
  expect(copy['clientes']).toHaveLength(customers.total);
  for (const part of [
    'vendas',
    'contasFinanceiras',
    'cobrancasOnline',
    'caixas',
    'contagensDeEstoque',
    'equipe',
  ]) {
    expect(copy[part]?.length, part).toBeGreaterThan(0);
  }
  expect(copy['catalogoOnline']).toMatchObject({ slug: expect.any(String) });
  expect(JSON.stringify(copy)).not.toMatch(/token|password/i);

  const manager = await shop.signedIn('gerente@loja.example');
  expect((await manager('GET /company/data-export')).status).toBe(403);
});

/**
 * Tables that the data export leaves out, with the reason. Every other table must be in the export, even while it is
 * empty.
 */
const notInCopy = {
  'empty once the server has started': ['finance_routes'],
  'opens something': ['users', 'sessions', 'links', 'known_devices'],
  'repeats or sums up what the copy has': [
    'sold_orders',
    'former_coupons',
    'ai_summaries',
    'recalculations',
    'store_locations',
    'catalog_addresses',
  ],
  'keeps requests from being booked twice': ['presses', 'booked_requests'],
  'pictures, which products and the catalogue name by their addresses': ['media'],
  'told somebody something once': ['notifications', 'announcements', 'feedback'],
  'is proof, and stays here when the shop goes': ['audit_log'],
  "is the provider's own": ['provider_charges'],
};

test('no kind of record is forgotten in the copy', async () => {
  const { db } = shop.api;
  const read = new Set<string>();
  const watched: typeof db = Object.create(db, {
    prepare: {
      value(sql: string) {
        read.add(/ from (\w+)/.exec(sql)?.[1] ?? sql);
        return db.prepare(sql);
      },
    },
  });
  const [store] = stores.all(db);
  if (!store) throw new Error('The demo shop has no store');
  for await (const _ of exportStore(watched, store));

  const left = new Set(Object.values(notInCopy).flat());
  const tables = db.prepare("select name from sqlite_master where type = 'table'").all();
  const names = tables.map((table) => (table as { name: string }).name);
  expect(names.filter((name) => !read.has(name) && !left.has(name))).toEqual(['stores']);
});

test('a shop goes off the air at once, and is deleted when its owner has not come back on it', async () => {
  const { db } = shop.api;
  const owner = await shop.signedIn();
  const wish = { confirmation: 'EXCLUIR', password };
  const wrong = await owner('POST /company/deletion', { ...wish, password: 'adivinhada' });
  expect(wrong).toMatchObject({ status: 422, body: { error: { message: 'Senha incorreta.' } } });

  await owner('POST /company/deletion', wish);
  const { company, catalog } = (await owner<SessionRecord>('GET /auth/me')).body;
  expect(catalog?.isPublished).toBe(false);
  expect(shop.api.control.mails.at(-1)?.to).toBe('dona@loja.example');
  const dueAt = company?.deletionScheduledFor ?? '';
  await owner('DELETE /company/deletion');
  await deleteDueStores(db, dueAt);
  expect((await owner<Company>('GET /company')).body.deletionScheduledFor).toBeNull();

  await owner('POST /company/deletion', wish);
  await deleteDueStores(db);
  expect((await owner('GET /company')).status).toBe(200);
  await deleteDueStores(db, new Date(Date.now() + 31 * 24 * 60 * 60 * 1000).toISOString());
  expect(orders.find(db, { companyId: company?.id ?? '' })).toEqual([]);
  expect(auditLog.find(db, { companyId: company?.id ?? '' }).at(-1)?.action).toBe(
    'company.deletion_scheduled',
  );

  // The owner's account and other store still exist.
  expect(userWithEmail(db, 'dona@loja.example')).toBeDefined();
  const { companies } = (await (await shop.signedIn())<SessionRecord>('GET /auth/me')).body;
  expect(companies.map(({ name }) => name)).toEqual(['Compasso Praia']);
});
