import type { Page } from '@playwright/test';
import { members } from '@torvi/local-api/accounts/members.ts';
import { userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { expect, test } from './shop.ts';

const seller = 'vendas@loja.example';

async function openWith(page: Page, key: string) {
  await expect(page.getByRole('main')).toBeVisible();
  await page.keyboard.press(key);
  return page.getByRole('combobox', { name: 'Buscar telas' });
}

test('a product found by typing is at hand the next time', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/inicio');
  const search = await openWith(page, '/');
  await search.fill('CINTURA ALTA vinho');
  const found = page.getByRole('group', { name: 'Produtos' }).getByRole('option');
  await expect(found).toHaveText('Legging cintura alta vinhoR$ 129,90');
  await search.press('Enter');
  await expect(page).toHaveURL(/\/produtos\/[\w-]+$/);

  await shop.open('/inicio');
  await openWith(page, 'ControlOrMeta+k');
  const recent = page.getByRole('group', { name: 'Recentes' }).getByRole('option');
  await expect(recent).toHaveText('Legging cintura alta vinhoProduto');
  await recent.click();
  await expect(page).toHaveURL(/\/produtos\/[\w-]+$/);
  await expect(search).toBeHidden();
});

test('the search opens with a key that is pressed just as the screen appears', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/inicio');
  await expect(page.getByRole('main')).toBeVisible();
  // Presses the key within the page, since a key from the test would come too late to find a gap.
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('main')) return;
      observer.disconnect();
      dispatchEvent(new KeyboardEvent('keydown', { key: '/' }));
    }).observe(document, { childList: true, subtree: true });
  });
  await page.reload();
  await expect(page.getByRole('combobox', { name: 'Buscar telas' })).toBeVisible();
});

test('hidden amounts stay hidden among the results', async ({ page, shop }) => {
  await page.addInitScript(() => {
    localStorage.setItem('tv.privacy', JSON.stringify({ state: { hidden: true }, version: 0 }));
  });
  await shop.signIn();
  await shop.open('/inicio');
  const search = await openWith(page, '/');
  await search.fill('le');
  await expect(page.getByRole('option', { name: 'Legging' }).first()).toContainText('R$ ••••');
  await expect(page.getByRole('option', { name: '#0' }).first()).toContainText('R$ ••••');
  await expect(page.getByRole('option', { name: /R\$ \d/ })).toHaveCount(0);
});

test('while selling, "/" is left to the product search', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await openWith(page, '/');
  // If "/" had opened the palette, this shortcut would close it again.
  const search = await openWith(page, 'ControlOrMeta+k');
  await expect(search).toBeFocused();
});

test('who may not see orders never asks for them', async ({ page, shop }) => {
  const { db, control } = shop.api;
  const user = userWithEmail(db, seller);
  for (const { id } of members.find(db, { userId: user?.id ?? '' })) {
    members.change(db, id, { role: 'custom', permissions: [] });
  }
  await shop.signIn(seller);
  await shop.open('/inicio');
  const search = await openWith(page, 'ControlOrMeta+k');
  await search.fill('ana');
  await expect(page.getByRole('option', { name: 'Ana Beatriz' })).toBeVisible();
  expect(control.receivedBy('GET /customers')).toHaveLength(1);
  expect(control.receivedBy('GET /orders')).toHaveLength(0);
});

test('a search that fails does not claim that there is nothing', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/inicio');
  const search = await openWith(page, '/');
  // The search also requests orders, which can be found by their products. So both requests must fail.
  shop.api.control.play({ on: 'GET /products', kind: 'disconnect' });
  shop.api.control.play({ on: 'GET /orders', kind: 'disconnect' });
  await search.fill('cintura alta');
  await expect(page.getByText('Não foi possível buscar. Sem conexão')).toBeVisible();

  shop.api.control.stopFaults();
  await search.fill('cintura');
  await expect(page.getByRole('option', { name: 'Legging cintura alta vinho' })).toBeVisible();
});
