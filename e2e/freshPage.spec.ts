/*
 * Checks what happens to unfinished work and stored data when the store or the user changes. Two
 * tests hold a request on the server, switch the store from a second tab, and only then let the
 * request go, so that the switch falls in the middle of it. The others cover a sign-in after
 * somebody else's session and a device whose storage refuses to be written. A page load is what
 * separates the old state from the new in these tests.
 */
import type { Page } from '@playwright/test';
import type { SessionRecord } from '@torvi/contracts';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { expect, type Shop, test } from './shop.ts';

/**
 * The button carries the name of the current store, so finding it also proves which store the tab
 * is in.
 */
const storeMenu = (page: Page, name: string) => page.getByRole('button', { name: `Loja: ${name}` });

const session = (shop: Shop) => shop.call<SessionRecord>('GET', '/auth/me');

/** Opens a second tab with its store menu open. Returns a function that switches this tab to "Compasso Praia". */
async function besides(page: Page, shop: Shop) {
  const tab = await page.context().newPage();
  await tab.goto(`${shop.api.url}/ajuda`);
  await storeMenu(tab, 'Compasso Fitness').click();
  const store = tab.getByRole('menuitem', { name: 'Compasso Praia' });
  await store.waitFor();
  return () => store.click();
}

test('an import ends in its store while another tab switches', async ({ page, shop }) => {
  await shop.signIn();
  const { company } = await session(shop);
  await shop.open('/produtos');
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Importar planilha' }).click();
  // The rows run from "Gorro 1;10" to "Gorro 1200;10". The shared prefix makes them easy to find
  // in the database afterwards.
  const rows = Array.from({ length: 1_200 }, (_, at) => `Gorro ${at + 1};10`);
  await page.getByLabel('Planilha', { exact: true }).setInputFiles({
    name: 'gorros.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(['nome;preço', ...rows].join('\n')),
  });
  const switchStore = await besides(page, shop);
  // The import waits on the server until `letGo` is called. The page must meanwhile show that it
  // is changing stores, without breaking the import off.
  const letGo = shop.api.control.hold({ on: 'POST /products/import', times: 1 });
  await page.getByRole('button', { name: 'Importar 1.200 produtos' }).click();
  await switchStore();
  await expect(page.getByText('Abrindo sua loja...')).toBeVisible();
  letGo();
  await expect(storeMenu(page, 'Compasso Praia')).toBeVisible();
  const hats = products.all(shop.api.db).filter(({ name }) => name.startsWith('Gorro '));
  // The company was read before the switch. All 1,200 products must belong to it, and the count
  // without a filter shows that none ended up in the other store or was saved twice.
  expect(hats.filter(({ companyId }) => companyId === company?.id)).toHaveLength(1_200);
  expect(hats).toHaveLength(1_200);
});

test('what fails while a page waits for it is told in the next one', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/clientes/novo');
  await page.getByLabel('Nome').fill('Rosa Lima');
  const switchStore = await besides(page, shop);
  const letGo = shop.api.control.hold({ on: 'POST /customers', kind: 'fail', times: 1 });
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await switchStore();
  await expect(page.getByText('Abrindo sua loja...')).toBeVisible();
  // The wait for the load is set up before the request is released, since the page may load anew
  // right after the failure. The message must be shown after that load.
  const isLoaded = page.waitForEvent('load');
  letGo();
  await isLoaded;
  await expect(page.getByText('Erro inesperado no servidor.')).toBeVisible();
  await expect(storeMenu(page, 'Compasso Praia')).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

/** Simulates the mobile app, whose secure storage takes half a second to save the session. */
function carryInShell() {
  const safe = {
    // The prefix keeps these entries apart from what the app itself puts into `localStorage`, and
    // they outlast a page load as secure storage would.
    read: async (key: string) => localStorage.getItem(`safe ${key}`),
    async write(key: string, value: string) {
      await new Promise((resolve) => setTimeout(resolve, 500));
      localStorage.setItem(`safe ${key}`, value);
    },
    remove: async (key: string) => localStorage.removeItem(`safe ${key}`),
  };
  Object.assign(window, { torviMobile: { platform: 'android', secureStore: safe } });
}

for (const shell of ['a browser', 'the mobile shell']) {
  test(`in ${shell}, whoever signs in after somebody else gets a page of their own`, async ({
    page,
    shop,
  }) => {
    // The script has to be registered before the first screen opens. It then runs again in every
    // new document, so the shell is also there after a reload.
    if (shell === 'the mobile shell') await page.addInitScript(carryInShell);
    async function enter(email: string) {
      await page.getByLabel('E-mail').fill(email);
      await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
      await page.getByRole('button', { name: 'Entrar', exact: true }).click();
    }
    await shop.open('/clientes/novo');
    await enter('dona@loja.example');
    await page.getByLabel('Nome').fill('Rosa Lima');
    // Ends the login on the server only. The page finds out with its next request.
    for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);
    // Another request may notice the ended session first. Then the button disappears before the click.
    const save = page.getByRole('button', { name: 'Salvar cliente' });
    await save.click({ timeout: 5_000 }).catch(() => {});

    await expect(page).toHaveURL(/entrar/);
    // The second person signs in on the same address, so only a real page load shows that nothing
    // of the first is kept in memory. The name typed before must be gone.
    const isLoaded = page.waitForEvent('load');
    await enter('gerente@loja.example');
    await isLoaded;
    await expect(page.getByLabel('Nome')).toHaveValue('');
    await expect(page).toHaveURL(`${shop.api.url}/clientes/novo`);
  });
}

test('a device that can no longer be written to opens the other store once', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/inicio');
  await shop.isKeptOnDevice();
  const { companies, company } = await session(shop);
  const companyId = companies.find(({ id }) => id !== company?.id)?.id;
  // Makes each write to IndexedDB fail as if the device were full. The script takes effect with
  // the next page load, so what `isKeptOnDevice` waited for is already stored.
  await page.addInitScript(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('Full', 'QuotaExceededError');
    };
  });
  await shop.call('POST', '/auth/switch-company', { companyId });

  let loads = 0;
  page.on('load', () => {
    loads += 1;
  });
  await shop.open('/produtos');
  await expect(storeMenu(page, 'Compasso Praia')).toBeVisible();
  await page.waitForTimeout(3_000);
  // One load comes from `shop.open`, the other from the change of store. The three seconds before
  // give a page that keeps reloading the time to exceed two.
  expect(loads).toBe(2);
});
