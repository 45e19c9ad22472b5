/*
 * Checks who receives a notification and that each recipient has a separate copy to read. The
 * first test calls `notify` directly on the shop's database, and then both tests look at the
 * result through the API, as a seller and as a manager.
 */
import type { NotificationList, SessionRecord } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { Outbox } from '../server/outbox.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { type NewNotification, notify } from './notify.ts';

const shop = testShop();
const meOf = async (call: Device) => (await call<SessionRecord>('GET /auth/me')).body;
const inboxOf = async (call: Device, query = '') =>
  (await call<NotificationList>(`GET /notifications${query}`)).body;

test('news reaches those who may act on it', async () => {
  const seller = await shop.signedIn('vendas@loja.example');
  const manager = await shop.signedIn('gerente@loja.example');
  const { company } = await meOf(manager);
  // Uses a fresh outbox for each call. One event is published per recipient, so the user ids in it
  // are exactly those who were told.
  const tell = (news: NewNotification) => {
    const outbox = new Outbox();
    notify({ db: shop.api.db, outbox }, company?.id ?? '', news);
    return outbox.events.map(({ userId }) => userId);
  };
  const toldOfOrder = tell({ type: 'new_order', title: 'Novo pedido', link: '/pedidos/1' });
  const toldOfStock = tell({ type: 'low_stock', title: 'Meia esgotou' });

  expect((await inboxOf(manager)).items[0]).toMatchObject({ title: 'Meia esgotou', readAt: null });
  // The order news had no `body`, which is stored as null.
  expect((await inboxOf(seller)).items[0]).toMatchObject({ link: '/pedidos/1', body: null });
  const sellerId = (await meOf(seller)).user.id;
  expect(toldOfOrder).toContain(sellerId);
  expect(toldOfStock).not.toContain(sellerId);
});

test('what one member reads stays unread for the others', async () => {
  const seller = await shop.signedIn('vendas@loja.example');
  const manager = await shop.signedIn('gerente@loja.example');
  const before = (await meOf(manager)).unreadNotifications;
  // The first item has to be unread, or the count wouldn't fall by one below.
  const { items, unread } = await inboxOf(seller);
  const read = `POST /notifications/${items[0]?.id}/read`;
  expect((await manager(read)).status).toBe(404);
  await seller(read);
  // The second reading must change nothing, so the count falls by one and not by two.
  await seller(read);
  expect((await meOf(seller)).unreadNotifications).toBe(unread - 1);

  expect((await seller('POST /notifications/read-all')).body).toEqual({ count: unread - 1 });
  expect((await seller('POST /notifications/read-all')).body).toEqual({ count: 0 });
  // With the filter, `total` covers unread notifications only.
  expect(await inboxOf(seller, '?unread=true')).toMatchObject({ total: 0, unread: 0 });
  expect((await meOf(manager)).unreadNotifications).toBe(before);
});
