import type {
  GatewayConnectResult,
  GatewayTestResult,
  NotificationList,
  Order,
  PaymentGateway,
  PaymentGatewayList,
  SessionRecord,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { auditLog } from '../audit/auditLog.ts';
import { demoPassword } from '../demo/demoShop.ts';
import { awaitPix } from '../demo/onlinePayments.ts';
import { orders } from '../orders/orders.ts';
import { Outbox } from '../server/outbox.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { checkDueGateways } from './checkDueGateways.ts';
import { gateways } from './gateways.ts';

const shop = testShop();
const token = 'APP_USR-11112222-segredo-da-loja';
const ofOther = 'APP_USR-99998888-segredo-de-outra';

async function owner() {
  const call = await shop.signedIn();
  await call('POST /auth/reauth', { password: demoPassword() });
  return call;
}

const connect = { provider: 'mercadopago', credentials: { accessToken: token, publicKey: 'pk' } };

test('a credential is checked, kept by nobody and never shown again', async () => {
  const unconfirmed = await shop.signedIn();
  const refused = await unconfirmed('POST /payments/gateways', connect);
  expect(refused.body.error.code).toBe('REAUTH_REQUIRED');

  const call = await owner();
  const wrong = { ...connect, credentials: { accessToken: 'TEST-11112222-x' } };
  expect((await call('POST /payments/gateways', wrong)).body.error.details?.fields).toEqual({
    'credentials.accessToken': 'Esta credencial é de teste. Use a de produção ou escolha Teste.',
  });

  const { gateway, webhook } = (
    await call<GatewayConnectResult>('POST /payments/gateways', connect)
  ).body;
  expect(gateway).toMatchObject({ credentialHint: '••••loja', publicKey: 'pk', lastError: null });
  expect(webhook.url).toMatch(/^http/);
  const { online } =
    (await call<SessionRecord>('GET /auth/me')).body.company?.settings.payment ?? {};
  expect(online).toMatchObject({ pixProvider: 'mercadopago', enabled: true });

  // Changing one field leaves all others as they were.
  const path = `/payments/gateways/${gateway.id}`;
  const changed = await call<PaymentGateway>(`PATCH ${path}`, {
    methods: ['pix', 'pix', 'boleto'],
  });
  expect(changed.body).toEqual({ ...gateway, methods: ['pix', 'boleto'] });

  const { db, control } = shop.api;
  const seen = [
    JSON.stringify(control.received),
    JSON.stringify(auditLog.all(db)),
    ...(db.prepare('select data from payment_gateways').all() as { data: string }[]).map(
      ({ data }) => data,
    ),
  ];
  expect(seen.join()).not.toContain('segredo');

  control.services.payments = false;
  expect((await call<GatewayTestResult>(`POST ${path}/test`)).body).toMatchObject({
    ok: false,
    gateway: { lastError: expect.any(String) },
  });
  control.services.payments = true;
});

test('those who manage payments hear once that an account stopped working', async () => {
  const { db, control } = shop.api;
  const call = await owner();
  const seller = await shop.signedIn('vendas@loja.example');
  const { gateways: connected } = (await call<PaymentGatewayList>('GET /payments/gateways')).body;
  const { id = '' } = connected.find(({ provider }) => provider === 'mercadopago') ?? {};
  const toldOf = async (device: Device) =>
    (await device<NotificationList>('GET /notifications')).body.items.filter(
      ({ title }) => title === 'Confira sua conta do Mercado Pago',
    ).length;
  const hourPasses = (payments: boolean) =>
    checkDueGateways({ db, outbox: new Outbox() }, { ...control.services, payments });

  const before = await toldOf(call);
  hourPasses(false);
  expect(await toldOf(call)).toBe(before);
  const longAgo = { lastCheckedAt: '2024-03-04T12:00:00.000Z', lastError: null };
  gateways.change(db, id, { ...longAgo, isActive: false });
  hourPasses(false);
  expect(await toldOf(call)).toBe(before);
  gateways.change(db, id, { isActive: true });
  hourPasses(false);
  hourPasses(false);
  expect(await toldOf(call)).toBe(before + 1);
  expect(await toldOf(seller)).toBe(0);

  hourPasses(true);
  expect(gateways.get(db, id)?.lastError).toBeNull();
});

test('open charges keep the account that they are paid into', async () => {
  const call = await owner();
  const { gateways } = (await call<PaymentGatewayList>('GET /payments/gateways')).body;
  const path = `/payments/gateways/${gateways[0]?.id}`;
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  const { id } = (await call<Order>('POST /orders', { items, complete: false })).body;
  const order = orders.get(shop.api.db, id) ?? expect.fail();
  const expiresAt = new Date(Date.now() + 60_000).toISOString();
  awaitPix(shop.api.db, order, { expiresAt, paysAt: null });

  const swap = (accessToken: string) => call(`PATCH ${path}`, { credentials: { accessToken } });
  expect((await swap(ofOther)).status).toBe(409);
  expect((await swap(`${token}-nova`)).status).toBe(200);

  const { canceledCharges } = (await call<{ canceledCharges: number }>(`DELETE ${path}`)).body;
  expect(canceledCharges).toBeGreaterThanOrEqual(1);
  expect((await call<Order>(`GET /orders/${id}`)).body.charges[0]?.status).toBe('canceled');
  expect((await swap(ofOther)).status).toBe(404);
});
