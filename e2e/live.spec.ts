/*
 * Checks how open pages follow what happens on the server. The tests work on the local API's
 * database and event stream directly, without a second client. `notify` stores a notification, but
 * its outbox is thrown away, so the page learns of it through an event sent by `tell` or
 * `publish`, or by reading again on its own. The bell's unread count, which starts at 4 in
 * 'Compasso Fitness', shows whether that has worked.
 */
import type { Page, Request } from '@playwright/test';
import type { LiveEventName, LiveEvents } from '@torvi/contracts';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { notify } from '@torvi/local-api/notifications/notify.ts';
import { Outbox } from '@torvi/local-api/server/outbox.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expect, type Shop, test } from './shop.ts';

const owner = 'dona@loja.example';
const moreNews = { type: 'new_order', title: 'Novo pedido #0900 no catálogo' } as const;

function storeNamed(shop: Shop, name: string): string {
  const store = stores.all(shop.api.db).find((candidate) => candidate.name === name);
  if (!store) throw new Error(`No store is called ${name}`);
  return store.id;
}

/** Waits until the only open event stream belongs to this store, and sends an event to it. */
async function tell<Name extends LiveEventName>(
  shop: Shop,
  storeId: string,
  name: Name,
  data: LiveEvents[Name],
) {
  // An event published before the stream is open would reach nobody. Comparing the whole list also
  // rules out a second stream, or one left over from another store.
  await expect.poll(() => shop.api.control.listeningStores).toEqual([storeId]);
  shop.api.control.publish(storeId, name, data);
}

test('news reach the bell while another screen is open, and lead to their subject', async ({
  page,
  shop,
}) => {
  const storeId = storeNamed(shop, 'Compasso Fitness');
  await shop.signIn();
  await shop.open('/clientes');
  await page.getByRole('button', { name: 'Notificações, 4 não lidas' }).click();
  const latest = page.getByRole('dialog', { name: 'Notificações' });
  await expect(latest.getByRole('button', { name: /Não lida$/ })).toHaveCount(4);

  // Stored before the event is sent, because the event is empty and only makes the page read its
  // notifications again.
  notify({ db: shop.api.db, outbox: new Outbox() }, storeId, { ...moreNews, link: '/pedidos/o9' });
  await tell(shop, storeId, 'notification.created', {});
  await expect(page.getByRole('button', { name: 'Notificações, 5 não lidas' })).toBeVisible();
  await latest.getByRole('button', { name: moreNews.title }).click();
  await expect(page).toHaveURL(`${shop.api.url}/pedidos/o9`);
  await expect(latest).toHaveCount(0);
  // Opening the notification has marked it as read, which takes the count from 5 back to 4.
  await expect(page.getByRole('button', { name: 'Notificações, 4 não lidas' })).toBeVisible();
});

test('after an outage the screens catch up, and the next order is announced again', async ({
  page,
  shop,
}) => {
  const storeId = storeNamed(shop, 'Compasso Fitness');
  await shop.signIn();
  await shop.open('/clientes');
  // The stream must be open before the outage, or the test would show a first connection instead
  // of a new one.
  await expect.poll(() => shop.api.control.listeningStores).toEqual([storeId]);

  await shop.api.goAway();
  // No event is sent for this notification, so the page can find it only by reading again once the
  // server is back.
  notify({ db: shop.api.db, outbox: new Outbox() }, storeId, moreNews);
  await shop.api.comeBack();
  await expect(page.getByRole('button', { name: 'Notificações, 5 não lidas' })).toBeVisible();

  // `tell` first waits until the page has opened its stream again, which the bell's count alone
  // doesn't prove.
  await tell(shop, storeId, 'order.created', { orderId: 'o9', number: 900, source: 'catalog' });
  await expect(page.getByText('Novo pedido #0900 no catálogo!')).toBeVisible();
  await page.getByRole('button', { name: 'Ver', exact: true }).click();
  await expect(page).toHaveURL(`${shop.api.url}/pedidos/o9`);
});

test('what happens before the page listens is shown too', async ({ page, shop }) => {
  const storeId = storeNamed(shop, 'Compasso Fitness');
  await shop.signIn();
  // Keeps the stream from opening while the first read of the notifications goes through and shows
  // 4. The event below then finds no listener, so the count of 5 must come from another read once
  // the page listens.
  const letGo = shop.api.control.hold({ on: 'POST /events/ticket' });
  await shop.open('/clientes');
  await expect(page.getByRole('button', { name: 'Notificações, 4 não lidas' })).toBeVisible();
  notify({ db: shop.api.db, outbox: new Outbox() }, storeId, moreNews);
  shop.api.control.publish(storeId, 'notification.created', {});
  letGo();
  await expect(page.getByRole('button', { name: 'Notificações, 5 não lidas' })).toBeVisible();
});

test('a sale that empties twenty shelves makes the other tills read their goods once', async ({
  page,
  shop,
}) => {
  const storeId = storeNamed(shop, 'Compasso Fitness');
  await shop.signIn();
  await shop.open('/vender');
  await expect.poll(() => shop.api.control.listeningStores).toEqual([storeId]);
  // The first loading must be over before the count starts, or its own requests would be taken for
  // answers to the events.
  await shop.isKeptOnDevice();
  const reads = () => shop.api.control.receivedBy('GET /products/pos').length;
  const before = reads();
  // Nothing is awaited between the events, so they leave in one go. An app that read its goods
  // once per event would send 20 requests.
  for (let shelf = 0; shelf < 20; shelf += 1) {
    shop.api.control.publish(storeId, 'stock.low', {});
  }
  await expect.poll(reads).toBeGreaterThan(before);
  // The poll ends with the first new request. This pause gives further ones time to be counted.
  await page.waitForTimeout(1_000);
  // On a slow machine, the events may arrive in several groups, each of which causes a request.
  expect(reads() - before).toBeLessThan(4);
});

test('all tabs follow through one stream, and a new order chimes in one of them', async ({
  page,
  shop,
  context,
}) => {
  const storeId = storeNamed(shop, 'Compasso Fitness');
  // A stream is a request that stays open, so it is in the set from its start until it finishes or
  // fails. The size of the set is the number of streams open at the moment.
  const streams = new Set<Request>();
  const isStream = (request: Request) => request.url().includes('/api/events?');
  context.on('request', (request) => isStream(request) && streams.add(request));
  context.on('requestfinished', (request) => streams.delete(request));
  context.on('requestfailed', (request) => streams.delete(request));

  // The sound for a new order has two tones.
  let tones = 0;
  // Replaces playing with counting: each oscillator started in any tab adds one. `stop` is emptied
  // too, since it throws on an oscillator that was never really started. Both must be in place
  // before the tabs load the app.
  await context.exposeFunction('countTone', () => {
    tones += 1;
  });
  await context.addInitScript('OscillatorNode.prototype.start = countTone');
  await context.addInitScript('OscillatorNode.prototype.stop = () => {}');

  const expectUnread = async (tab: Page, count: number) =>
    expect(tab.getByRole('button', { name: `Notificações, ${count} não lidas` })).toBeVisible();
  // Each `tell` also demands that exactly one stream is open, however many tabs there are.
  const bringOrder = async () => {
    notify({ db: shop.api.db, outbox: new Outbox() }, storeId, moreNews);
    await tell(shop, storeId, 'order.created', { orderId: 'o9', number: 900, source: 'catalog' });
    await tell(shop, storeId, 'notification.created', {});
  };

  await shop.signIn();
  const [second, last] = [await context.newPage(), await context.newPage()];
  for (const tab of [page, second, last]) {
    await tab.goto(`${shop.api.url}/clientes`);
    await expectUnread(tab, 4);
  }
  await expect.poll(() => streams.size).toBe(1);
  await bringOrder();
  for (const tab of [page, second, last]) await expectUnread(tab, 5);
  // Two tones are one chime. If each of the three tabs rang, the count would go up to 6.
  await expect.poll(() => tones).toBe(2);

  // The last tab had the event stream for all tabs. When it closes, another tab opens a new one.
  const opened = context.waitForEvent('response', (answer) => isStream(answer.request()));
  await last.close();
  await opened;
  await bringOrder();
  for (const tab of [page, second]) await expectUnread(tab, 6);
  await expect.poll(() => tones).toBe(4);
});

test('after a switch of stores, both tabs hear the new one alone', async ({
  page,
  shop,
  context,
}) => {
  const storeId = storeNamed(shop, 'Compasso Praia');
  const other = await context.newPage();
  await shop.signIn();
  await shop.open('/clientes');
  await other.goto(`${shop.api.url}/produtos`);
  await page.getByRole('button', { name: /^Loja: Compasso Fitness/ }).click();
  await page.getByRole('menuitem', { name: 'Compasso Praia' }).click();
  // Nobody has touched this tab: it follows the switch made in the first one, with which it shares
  // its cookies and storage.
  await expect(other.getByRole('button', { name: /^Loja: Compasso Praia/ })).toBeVisible();

  notify({ db: shop.api.db, outbox: new Outbox() }, storeId, moreNews);
  // `tell` passes only once the new store's stream is the only one, so the old store's stream must
  // be closed by then.
  await tell(shop, storeId, 'notification.created', {});
  for (const tab of [page, other]) {
    await expect(tab.getByRole('button', { name: 'Notificações, 1 não lida' })).toBeVisible();
  }
});

test('while values are hidden, a payment is announced without its amount', async ({
  page,
  shop,
}) => {
  // An init script runs before the page's own scripts, so the app finds the values hidden from the
  // start.
  await page.addInitScript(() =>
    localStorage.setItem('tv.privacy', '{"state":{"hidden":true},"version":0}'),
  );
  await shop.signIn();
  await shop.open('/clientes');
  const payment = { method: 'pix', amountCents: 89_90 } as const;
  // The event does carry the amount, R$ 89,90. Hiding it is up to the page.
  await tell(shop, storeNamed(shop, 'Compasso Fitness'), 'payment.received', payment);
  await expect(page.getByText('Pix · R$ ••••')).toBeVisible();
});

test('all notifications can be read page by page and marked as read at once', async ({
  page,
  shop,
}) => {
  const { db } = shop.api;
  const storeId = storeNamed(shop, 'Compasso Fitness');
  // With the 4 from the start this makes 124. The button's accessible name gives the exact number,
  // while the visible badge stops at 99+.
  for (let number = 1; number <= 120; number += 1) {
    const news = { type: 'system', title: `Aviso ${number}` } as const;
    notify({ db, outbox: new Outbox() }, storeId, news);
  }
  await shop.signIn();
  await shop.open('/notificacoes');
  await expect(page.getByRole('button', { name: 'Notificações, 124 não lidas' })).toHaveText('99+');
  await page.getByRole('radio', { name: 'Não lidas (99+)' }).click();
  // The newest come first: 30 notifications lead from 'Aviso 120' down to 'Aviso 91', and 'Aviso
  // 90' has to wait for the next page.
  await expect(page.getByRole('button', { name: /^Aviso 91 / })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Aviso 90 / })).toHaveCount(0);
  await page.getByRole('button', { name: 'Carregar mais' }).click();
  await expect(page.getByRole('button', { name: /^Aviso 90 / })).toBeVisible();

  await page.getByRole('button', { name: 'Marcar todas como lidas' }).click();
  await expect(page.getByText('Tudo marcado como lido.')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Tudo em dia!' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Notificações', exact: true })).toBeVisible();
});

test('support leaves the account and does not stay on a dead page', async ({ page, shop }) => {
  await shop.signIn();
  const [session] = sessions.all(shop.api.db);
  const expiresAt = new Date(Date.now() + 3_600_000).toISOString();
  // Turns the session from the sign-in into one held by support for an hour (3,600,000 ms). This
  // happens before the page is opened, so the page loads with it.
  sessions.change(shop.api.db, session?.id ?? '', {
    impersonation: { adminName: 'Paula', expiresAt },
  });
  await shop.open('/clientes');
  await page.getByRole('link', { name: 'Produtos' }).first().click();
  await page.getByRole('button', { name: 'Encerrar acesso' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);
  // Leaving must also delete the session in the database, not just lead to another page.
  await expect.poll(() => sessions.all(shop.api.db)).toHaveLength(0);
});

test('the link to confirm an e-mail is sent again on request', async ({ page, shop }) => {
  const user = userWithEmail(shop.api.db, owner);
  // Changed before the page loads, so that it offers to send the link again.
  users.change(shop.api.db, user?.id ?? '', { emailVerified: false });
  await shop.signIn();
  await shop.open('/clientes');
  const resend = page.getByRole('button', { name: 'Reenviar link' });
  // Only the first attempt fails. The button must stay usable after that and disappear once the
  // second attempt succeeds.
  shop.api.control.play({ on: 'POST /auth/resend-verification', kind: 'fail', times: 1 });
  // Listens before the click and is awaited after it, so that the second click comes only after
  // the first attempt has been answered.
  const refused = page.waitForResponse(/resend-verification/);
  await resend.click();
  await refused;
  await resend.click();
  await expect(resend).toHaveCount(0);
  // A single mail in the list shows that the refused attempt sent none.
  expect(shop.api.control.mails.map(({ to }) => to)).toEqual([owner]);
});
