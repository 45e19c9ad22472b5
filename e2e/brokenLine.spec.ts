import { expect, test } from './shop.ts';

// The service worker would have the files that are missing here.
test.use({ serviceWorkers: 'block' });

test('without the code of toasts, tooltips and sheets nothing typed is lost', async ({
  page,
  shop,
}) => {
  await page.route(/\/(ToastList|TooltipBubble|SheetPanel|ActionMenuPanel)-/, (route) =>
    route.fulfill({ status: 404 }),
  );
  await shop.signIn();
  await shop.open('/produtos/novo');
  const name = page.getByRole('textbox', { name: 'Nome do produto' });
  await name.fill('Legging azul');
  await page.getByRole('button', { name: 'Recolher menu' }).hover();

  const asked: string[] = [];
  page.on('dialog', async (dialog) => {
    asked.push(dialog.message());
    await dialog.dismiss();
  });
  await page.getByRole('link', { name: 'Clientes' }).click();
  await expect.poll(() => asked.length).toBe(1);
  await expect(name).toHaveValue('Legging azul');
});

test('a picture that fails leaves the sign-in usable', async ({ page, shop }) => {
  await page.route(/ShopPicture-.*\.js/, (route) => route.abort());
  const refused = page.waitForEvent('requestfailed');
  await shop.open('/entrar');
  await refused;
  await expect(page.getByRole('button', { name: 'Entrar', exact: true })).toBeVisible();
});

test('a browser that keeps nothing still sells', async ({ page, shop }) => {
  await page.addInitScript(() => {
    Object.defineProperty(window, 'indexedDB', { value: undefined });
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('Denied', 'SecurityError');
      },
    });
  });
  await shop.signIn();
  await shop.open('/vender');
  await page
    .getByRole('button', { name: /^Adicionar/ })
    .first()
    .click();
  await page.getByRole('link', { name: 'Ajuda' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Ajuda' })).toBeVisible();
});
