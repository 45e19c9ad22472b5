import type { Page } from '@playwright/test';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { expect, type Shop, test } from './shop.ts';

const manager = { name: 'Marcos Tavares', email: 'gerente@loja.example' };
const question = (tab: Page) => tab.getByRole('alertdialog', { name: 'Sair em todas as abas?' });

async function signOut(page: Page) {
  await page.getByRole('button', { name: /^Conta de / }).click();
  await page.getByRole('menuitem', { name: 'Sair' }).click();
}

async function enter(page: Page, email: string) {
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await page.getByRole('button', { name: 'Entrar' }).click();
}

/** Returns the names of the records in the device's database. */
const keptRecords = (page: Page) =>
  page.evaluate(async () => {
    const result = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    const db = await result(indexedDB.open('keyval-store'));
    const keys = await result(db.transaction('keyval').objectStore('keyval').getAllKeys());
    db.close();
    return keys.map(String);
  });

/** Tells whether the browser has the response for this path in its cache. */
const isInBrowserCache = (page: Page, path: string) =>
  page.evaluate(
    (url) =>
      fetch(url, { cache: 'only-if-cached', mode: 'same-origin' }).then(
        ({ ok }) => ok,
        () => false,
      ),
    path,
  );

async function openTabs(page: Page, shop: Shop, ...paths: [string, string]) {
  await shop.signIn();
  await shop.open(paths[0]);
  const otherTab = await page.context().newPage();
  await otherTab.goto(shop.api.url + paths[1]);
  await otherTab.getByRole('button', { name: /^Conta de / }).waitFor();
  return otherTab;
}

test('after "Sair" in one of two tabs, the device has no records of the user, but still the photos', async ({
  page,
  shop,
}) => {
  const otherTab = await openTabs(page, shop, '/clientes', '/produtos');
  await expect.poll(() => keptRecords(page)).toContain('tv.list.products.pos');
  await expect.poll(() => keptRecords(page)).toContain('tv.cache');
  expect(await isInBrowserCache(page, '/api/products/pos')).toBe(true);
  expect(await isInBrowserCache(page, '/api/auth/me')).toBe(false);
  const photo = (await otherTab.locator('img[src^="/media/"]').first().getAttribute('src')) ?? '';
  await expect.poll(() => isInBrowserCache(page, photo)).toBe(true);

  await signOut(page);
  for (const tab of [page, otherTab])
    await expect(tab.getByRole('heading', { name: 'Entrar' })).toBeVisible();
  // Longer than the delay after which changed records are saved.
  await page.waitForTimeout(2_000);
  expect(await keptRecords(page)).toEqual([]);
  expect(await isInBrowserCache(page, '/api/products/pos')).toBe(false);
  expect(await isInBrowserCache(page, photo)).toBe(true);
});

test('after the server has ended a session, the device has no costs and no names of customers', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.call('POST', '/customers', { name: 'Rosa Lima' });
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await shop.open('/clientes');
  await page.getByRole('button', { name: /^Conta de / }).waitFor();
  await page.keyboard.press('Control+k');
  await page.getByRole('dialog').getByRole('combobox').fill('Rosa Lima');
  await page.getByRole('option', { name: /^Rosa Lima/ }).click();
  await expect(page.getByRole('heading', { name: 'Rosa Lima' })).toBeVisible();
  const kept = () => page.evaluate(() => JSON.stringify(localStorage));
  expect(await kept()).toContain('Rosa Lima');
  await expect.poll(() => isInBrowserCache(page, '/api/products/pos')).toBe(true);

  for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Entrar' })).toBeVisible();
  await expect.poll(() => isInBrowserCache(page, '/api/products/pos')).toBe(false);
  // The sale that was begun stays for whoever works at this counter next.
  expect(await kept()).toContain('Bolsa de academia preta');
  expect(await kept()).not.toMatch(/Rosa Lima|costCents/);
});

test('"Sair" asks once about the unsaved work of all tabs', async ({ page, shop }) => {
  const otherTab = await openTabs(page, shop, '/produtos/novo', '/clientes/novo');
  const [product, customer] = [page.getByLabel('Nome do produto'), otherTab.getByLabel('Nome')];
  await customer.fill('Rosa Lima');
  await signOut(page);
  await expect(question(page)).toContainText('Em outra aba há alterações');
  await question(page).getByRole('button', { name: 'Continuar editando' }).click();

  await product.fill('Legging preta');
  await signOut(page);
  await expect(question(page)).toContainText('Nesta e em outra aba há alterações');
  await question(page).getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);
  await enter(otherTab, 'dona@loja.example');
  await expect(otherTab.getByRole('heading', { name: 'Novo cliente' })).toBeVisible();
  await expect(customer).toHaveValue('');
});

test('"Voltar" does not show the last sale to the next user', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  const confirmation = page.getByRole('heading', { name: 'Venda registrada!' });
  await expect(confirmation).toBeVisible();
  // The device needs a moment to note that the user has seen this page.
  await shop.isKeptOnDevice();
  await page.reload();
  await expect(confirmation).toBeVisible();
  // The page ignores clicks for half a second, in case of a double click on the payment screen.
  await page.waitForTimeout(600);
  await page.getByRole('link', { name: 'Ver detalhes da venda' }).click();
  await expect(page).toHaveURL(/\/pedidos\//);
  await signOut(page);

  await enter(page, manager.email);
  await page.getByRole('button', { name: `Conta de ${manager.name}` }).waitFor();
  await page.goBack();
  await expect(page).toHaveURL(`${shop.api.url}/vender`);
  await expect(confirmation).toHaveCount(0);
});
