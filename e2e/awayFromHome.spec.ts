import type { Page } from '@playwright/test';
import type { Customer } from '@torvi/contracts';
import { products } from '@torvi/local-api/products/products.ts';
import { expect, test } from './shop.ts';

const show = (page: Page, state: DocumentVisibilityState) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'visibilityState', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  }, state);

/**
 * Hides the page a second after the last change, as when a phone is put away. Then waits four seconds, in which the app
 * must save everything.
 */
async function putAway(page: Page) {
  await page.waitForTimeout(1_000);
  await show(page, 'hidden');
  await page.waitForTimeout(4_000);
}

test('what was prepared at home is at the counter where there is no connection', async ({
  page: atHome,
  shop,
  context,
}) => {
  await shop.signUp();
  const ana = await shop.call<Customer>('POST', '/customers', { name: 'Ana Reis' });
  const debt = { type: 'charge', amountCents: 409_80 };
  await shop.call('POST', `/customers/${ana.id}/account`, debt);
  await shop.open('/produtos/novo');
  await shop.isKeptOnDevice();

  const price = atHome.getByRole('textbox', { name: 'Preço de venda' });
  await atHome.getByRole('textbox', { name: 'Nome do produto' }).fill('Brinco de pérola');
  await price.fill('59,00');
  await atHome.getByRole('button', { name: 'Adicionar produto' }).click();
  await atHome.getByRole('button', { name: 'Abrir', exact: true }).click();
  await price.fill('65,00');
  await atHome.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(atHome.getByText('Alterações salvas')).toBeVisible();
  await putAway(atHome);
  await show(atHome, 'visible');
  await atHome.getByRole('link', { name: 'Clientes' }).first().click();
  await atHome.getByRole('link', { name: /Ana Reis/ }).click();
  await atHome.getByRole('button', { name: 'Receber', exact: true }).click();
  await atHome.getByRole('radio', { name: 'Pix' }).click();
  await atHome.getByRole('button', { name: /^Confirmar recebimento/ }).click();
  await expect(atHome.getByText('Recebimento de R$ 409,80 registrado!')).toBeVisible();
  await putAway(atHome);
  await atHome.close();

  async function expectAtFair(earrings: string) {
    await shop.api.goAway();
    const atFair = await context.newPage();
    await atFair.goto(`${shop.api.url}/vender`);
    const tile = atFair.getByRole('button', { name: /^Adicionar Brinco de pérola/ });
    await expect(tile).toContainText(earrings);
    await atFair.keyboard.press('F4');
    await expect(atFair.getByRole('button', { name: /^Ana Reis/ })).toHaveText(/^\D+$/);
    await atFair.close();
    await shop.api.comeBack();
  }
  await expectAtFair('65,00');

  // The price changes on the server. This device then only opens the app for a moment, before it is offline again.
  const [earrings] = products.all(shop.api.db).filter(({ name }) => name === 'Brinco de pérola');
  products.change(shop.api.db, earrings?.id ?? '', { priceCents: 69_00 });
  const glance = await context.newPage();
  await glance.goto(`${shop.api.url}/pedidos`);
  await glance.waitForTimeout(10_000);
  await glance.close();
  await expectAtFair('69,00');
});

test('the list of products is downloaded again only when it has changed', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  async function download(): Promise<number> {
    const answer = page.waitForResponse(/products\/pos/);
    await shop.open('/vender');
    const { responseBodySize } = await (await answer).request().sizes();
    return responseBodySize;
  }
  const whole = await download();
  expect(await download()).toBeLessThan(whole / 10);

  const [first] = products.all(shop.api.db).filter(({ name }) => name === 'Boné aba curva bege');
  products.change(shop.api.db, first?.id ?? '', { priceCents: 12_34 });
  expect(await download()).toBeGreaterThan(whole / 2);
  await expect(page.getByRole('button', { name: /^Adicionar Boné aba curva/ })).toContainText(
    '12,34',
  );
});
