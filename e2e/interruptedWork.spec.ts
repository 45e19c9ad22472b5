import type { Page } from '@playwright/test';
import type { Customer, Product, Purchase, SessionRecord } from '@torvi/contracts';
import { customers } from '@torvi/local-api/customers/customers.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { expect, Shop, test } from './shop.ts';

/**
 * Simulates a phone that closes the app in the background and later opens the same page again. `meanwhile` runs while
 * the app is closed.
 */
async function interrupt(page: Page, meanwhile = async () => {}) {
  await page.evaluate(() => {
    // An `unload` listener keeps the browser from restoring the page from its back/forward cache.
    addEventListener('unload', () => {});
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  });
  await page.goto('about:blank');
  await meanwhile();
  await page.goBack();
}

const owner = 'dona@loja.example';
const manager = 'gerente@loja.example';
const told = (page: Page) => page.getByText('O que você digitava está de volta.');
const named = (shop: Shop, name: string) =>
  customers.all(shop.api.db).filter((customer) => customer.name === name);

test('a new product with its sizes comes back', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  await page.getByRole('textbox', { name: 'Nome do produto' }).fill('Boné de praia');
  await page.getByRole('textbox', { name: 'Preço de venda' }).fill('49,90');
  await page.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await page.getByRole('button', { name: 'Tamanho', exact: true }).click();
  await page.getByLabel('Adicionar valor de Tamanho').fill('P, M, G');
  await page.keyboard.press('Enter');

  await interrupt(page);
  await expect(told(page)).toBeVisible();
  await page.getByRole('button', { name: 'Adicionar produto' }).click();
  await expect(page.getByText('"Boné de praia" adicionado!')).toBeVisible();
  const [hat] = products.all(shop.api.db).filter((product) => product.name === 'Boné de praia');
  expect(hat?.variants.map(({ name }) => name)).toEqual(['P', 'M', 'G']);
});

test('typed changes come back beside those of others, and only to their user and store', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { company, companies } = await shop.call<SessionRecord>('GET', '/auth/me');
  const { id } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  await shop.open(`/clientes/${id}/editar`);
  const notes = page.getByLabel('Observações');
  await notes.fill('Prefere tamanho M');
  await interrupt(page, () =>
    shop.call('PATCH', `/customers/${id}`, { email: 'rosa@exemplo.com' }),
  );
  await expect(told(page)).toBeVisible();
  await expect(notes).toHaveValue('Prefere tamanho M');
  await expect(page.getByLabel('E-mail')).toHaveValue('rosa@exemplo.com');

  const name = page.getByLabel('Nome');
  const storeId = companies.find((store) => store.id !== company?.id)?.id;
  for (const { change, sign } of [
    {
      change: () => shop.call('POST', '/auth/switch-company', { companyId: storeId }),
      sign: /^Loja: Compasso Praia/,
    },
    { change: () => shop.signIn(manager), sign: /^Conta de Marcos Tavares/ },
  ]) {
    await shop.open('/clientes/novo');
    await name.fill('Ana Reis');
    await interrupt(page, async () => {
      await change();
      const tab = await page.context().newPage();
      const otherTab = new Shop(tab, shop.api);
      await otherTab.open('/inicio');
      await tab.getByRole('button', { name: sign }).waitFor();
      await otherTab.isKeptOnDevice();
    });
    await expect(page.getByRole('heading', { name: 'Novo cliente' })).toBeVisible();
    await expect(name).toHaveValue('');
    await expect(told(page)).toHaveCount(0);
  }
});

test('what was being saved does not come back to be saved twice', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/clientes');
  await page.getByRole('button', { name: 'Novo cliente' }).click();
  const name = page.getByLabel('Nome');
  await name.fill('Rosa Lima');
  const letGo = shop.api.control.hold({ on: 'POST /customers', times: 1 });
  const isSent = page.waitForRequest((request) => request.method() === 'POST');
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await isSent;
  await interrupt(page, async () => letGo());
  await expect(name).toHaveValue('');
  await expect(told(page)).toHaveCount(0);
  await expect.poll(() => named(shop, 'Rosa Lima')).toHaveLength(1);
});

test('a draft that its screen fails at, maybe after an update, is given up', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { user, company } = await shop.call<SessionRecord>('GET', '/auth/me');
  await shop.open('/produtos/novo');
  const name = page.getByRole('textbox', { name: 'Nome do produto' });
  await name.waitFor();
  const draft = { values: { name: 'Boné', options: null }, saved: {} };
  const work = { path: '/produtos/novo', owner: `${user.id} ${company?.id}`, draft };
  await page.evaluate((old) => history.replaceState({ ...history.state, work: old }, ''), work);
  await page.reload();
  await expect(page.getByText('Não foi possível abrir esta tela')).toBeVisible();
  await page.getByRole('button', { name: 'Tentar de novo' }).click();
  await expect(name).toHaveValue('');
});

test('a counted delivery is booked as its user counted it, and the rest when it comes', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const hat = { name: 'Boné de praia', priceCents: 49_90, manageStock: true };
  const { id: productId } = await shop.call<Product>('POST', '/products', hat);
  const items = [{ productId, description: hat.name, quantity: 60, unitCostCents: 20_00 }];
  const { id } = await shop.call<Purchase>('POST', '/purchases', { items });
  await shop.call('POST', `/purchases/${id}/confirm`);
  await shop.open(`/estoque/compras/${id}`);
  const receive = page.getByRole('button', { name: 'Receber mercadoria' });
  await receive.click();
  await page.getByRole('textbox', { name: `Recebido de ${hat.name}` }).fill('48');

  for (const { email, account, offer, isRestored } of [
    { email: manager, account: 'Marcos Tavares', offer: 'Receber 60 peças', isRestored: false },
    { email: owner, account: 'Helena Prado', offer: 'Receber 48 peças', isRestored: true },
  ]) {
    await interrupt(page, () => shop.signIn(email));
    await page.getByRole('button', { name: `Conta de ${account}` }).waitFor();
    await shop.open(`/estoque/compras/${id}`);
    await receive.click();
    await expect(page.getByRole('button', { name: offer })).toBeVisible();
    await expect(told(page)).toHaveCount(isRestored ? 1 : 0);
  }
  await page.getByRole('button', { name: 'Receber 48 peças' }).click();
  await expect(page.getByText('48 peças recebidas')).toBeVisible();
  expect(products.get(shop.api.db, productId)?.stock).toBe(48);
  await page.getByRole('button', { name: 'Receber o restante' }).click();
  await expect(page.getByRole('button', { name: 'Receber 12 peças' })).toBeVisible();
});
