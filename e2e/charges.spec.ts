/*
 * Follows refunds of online payments from the screen to the books, and checks what the page of
 * charges tells a shop that has no payment account. Orders and payments are prepared through the
 * API or the database, while the refund itself goes through the buttons and the password question.
 * One test uses two devices on the same API, so that what a seller does reaches the owner as a
 * notification.
 */
import type { Charge, Order, PagedList } from '@torvi/contracts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { awaitPix } from '@torvi/local-api/demo/onlinePayments.ts';
import { takings } from '@torvi/local-api/finance/takings.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { followPending } from '@torvi/local-api/payments/followPending.ts';
import { Outbox } from '@torvi/local-api/server/outbox.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, Shop, test } from './shop.ts';

test('a payment that came after the order had ended goes back once', async ({ page, shop }) => {
  await shop.signIn();
  const { items } = await shop.call<PagedList<Charge>>('GET', '/payments/charges?status=paid');
  const late = items.find(({ alert }) => alert);
  if (!late) throw new Error('No payment of the demo shop came too late');

  await shop.open('/pedidos/cobrancas?situacao=paid');
  // A click needs exactly one match, so this also demands that a single row asks for attention.
  await page
    .getByRole('row')
    .filter({ has: page.getByLabel('Pede atenção') })
    .click();
  const charge = page.getByRole('dialog', { name: /^Cobrança do pedido/ });
  await expect(charge).toContainText('chegou depois do cancelamento. Reembolse o valor.');
  await expectAccessible(page, 'a charge');
  await charge.getByRole('button', { name: 'Reembolsar' }).click();
  await page.getByLabel('Motivo (opcional)').fill('Pagou fora do prazo');
  // The amount in its name tells this confirming button from the plain "Reembolsar" on the charge.
  await page.getByRole('button', { name: /^Reembolsar R\$/ }).click();
  await page.getByRole('textbox', { name: 'Senha' }).fill(demoPassword());
  await page.getByRole('button', { name: 'Confirmar' }).click();

  await expect(page.getByText(/^Reembolso de R\$\s.* enviado/)).toBeVisible();
  await expect(charge).toContainText('O valor voltou para a cliente pelo provedor.');
  await expect(charge.getByRole('button', { name: 'Reembolsar' })).toBeHidden();
  const booked = takings.find(shop.api.db, { orderId: late.orderId });
  // The payment stays booked and the refund adds a second booking with the opposite sign, so the
  // two add up to zero. A refund made twice would show up as a third booking.
  expect(booked.map(({ amountCents }) => amountCents)).toEqual([
    late.amountCents,
    -late.amountCents,
  ]);
});

test('the owner is notified of a refund that a seller left to her, and makes it', async ({
  page,
  secondDevice: seller,
  shop,
}) => {
  const { db } = shop.api;
  await shop.signIn();
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  const { id } = await shop.call<Order>('POST', '/orders', { items, complete: false });
  const order = orders.get(db, id);
  const now = new Date().toISOString();
  // The payment is due at this moment, so that `followPending` has something to pick up. It must
  // come in before the seller cancels, because the question about returning the money depends on
  // it.
  if (order) awaitPix(db, order, { expiresAt: now, paysAt: now });
  followPending(db, new Outbox());
  await shop.open('/inicio');

  // Signs in on the other device with a `Shop` of its own around the same API. The owner stays
  // signed in on `page`.
  await new Shop(seller, shop.api).signIn('vendas@loja.example');
  await seller.goto(`${shop.api.url}/pedidos/${id}`);
  await seller.getByRole('button', { name: 'Mais opções' }).click();
  await seller.getByRole('menuitem', { name: 'Cancelar pedido' }).click();
  // Returning the money is already chosen, so the seller only confirms. The refund itself is left
  // to the owner.
  await expect(seller.getByRole('radio', { name: 'Devolver o dinheiro' })).toBeChecked();
  await seller.getByRole('button', { name: 'Cancelar pedido' }).click();
  await expect(seller.getByText(/^Pedido #\d+ cancelado/)).toBeVisible();

  await page.getByRole('button', { name: /^Notificações/ }).click();
  await page.getByRole('button', { name: /Devolva o pagamento do pedido/ }).click();
  const charge = page.getByRole('dialog', { name: /^Cobrança do pedido/ });
  await expect(charge).toContainText('O pedido foi cancelado. Reembolse R$ 40,00.');
  await charge.getByRole('button', { name: 'Reembolsar' }).click();
  await page.getByRole('button', { name: 'Reembolsar R$ 40,00' }).click();
  await page.getByRole('textbox', { name: 'Senha' }).fill(demoPassword());
  await page.getByRole('button', { name: 'Confirmar' }).click();
  await expect(page.getByText('Reembolso de R$ 40,00 enviado')).toBeVisible();
});

test('a shop without an account is only told so when its charges could be read', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { companies } = await shop.call<{ companies: { id: string }[] }>('GET', '/auth/me');
  // Requests made through `page.request` share the cookies of the page, so the switch also holds
  // for what the browser opens next.
  await page.request.post(`${shop.api.url}/api/auth/switch-company`, {
    headers: { 'x-requested-with': 'fetch' },
    data: { companyId: companies[1]?.id },
  });
  const isCharges = /\/api\/payments\/charges/;
  // Set up before the page opens, so that its first attempt to read the charges already fails.
  await page.route(isCharges, (route) => route.fulfill({ status: 500, json: {} }));

  await shop.open('/pedidos/cobrancas');
  const retry = page.getByRole('button', { name: 'Tentar de novo' });
  await expect(retry).toBeVisible();
  await expect(page.getByText('Nenhuma conta conectada agora.')).toBeVisible();
  const welcome = page.getByRole('heading', { name: /^Receba pelo site/ });
  // Checked after the retry button has appeared. While the page was still loading, a missing
  // heading would prove nothing.
  await expect(welcome).toBeHidden();

  // The real answer has to be let through before the retry, or the second attempt would fail like
  // the first.
  await page.unroute(isCharges);
  await retry.click();
  await expect(welcome).toBeVisible();
});
