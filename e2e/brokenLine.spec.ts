import type { OrderListItem, PagedList } from '@torvi/contracts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { beginNextSale, expect, test } from './shop.ts';

// Without the service worker, which would have the blocked files in its cache.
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

  // A menu whose code can't be loaded shows an error message.
  await page.getByRole('button', { name: /^Loja: / }).click();
  await expect(page.getByText('Não foi possível abrir.')).toBeVisible();
});

test('a screen whose code is missing leaves the menu in use, and opens once the code is there', async ({
  page,
  shop,
}) => {
  const code = /\/CustomersPage-/;
  await page.route(code, (route) => route.fulfill({ status: 404 }));
  await shop.signIn();
  await shop.open('/produtos');
  await page.getByRole('link', { name: 'Clientes' }).click();
  const retry = page.getByRole('button', { name: 'Tentar de novo' });
  await expect(retry).toBeVisible();
  await expect(page.getByRole('heading', { level: 1, name: 'Clientes' })).toBeVisible();

  await page.getByRole('link', { name: 'Produtos', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1, name: /^Produtos/ })).toBeVisible();
  await page.getByRole('link', { name: 'Clientes' }).click();
  await expect(retry).toBeVisible();
  await page.unroute(code);
  await retry.click();
  await expect(page.getByRole('searchbox', { name: 'Buscar clientes' })).toBeVisible();
});

test('a picture and letters that fail leave the sign-in usable', async ({ page, shop }) => {
  await page.route(/ShopPicture-.*\.js|\.woff2/, (route) => route.abort());
  const refused = page.waitForEvent('requestfailed', (request) =>
    /ShopPicture/.test(request.url()),
  );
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
  await page.getByRole('button', { name: /^Adicionar Boné aba curva bege/ }).click();
  await page.getByRole('link', { name: 'Ajuda' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Ajuda' })).toBeVisible();
});

test('a browser whose database never answers still sells', async ({ page, shop }) => {
  await page.addInitScript(() => {
    IDBFactory.prototype.open = () => Object.create(IDBOpenDBRequest.prototype);
    // Event handlers are ignored, so that the app never gets an answer from the database.
    for (const name of ['onsuccess', 'onerror', 'onupgradeneeded', 'onblocked']) {
      Object.defineProperty(IDBOpenDBRequest.prototype, name, { set() {} });
    }
  });
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  // Without a database, the sale can't be stored on the device. The app repeats the request until the server responds,
  // and tells the user that it is still trying.
  shop.api.control.play({ on: 'POST /orders', kind: 'disconnect' });
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page.getByText(/^Continuamos tentando/).first()).toBeVisible();
  shop.api.control.stopFaults();
  await expect(page.getByRole('heading', { name: 'Venda registrada!' })).toBeVisible();
});

test('customers that could not be read are not said to be missing', async ({ page, shop }) => {
  const customers = /\/api\/customers\?/;
  await page.route(customers, (route) => route.abort());
  await shop.signIn();
  const { items } = await shop.call<PagedList<OrderListItem>>('GET', '/orders?pageSize=100');
  await shop.open(`/pedidos/${items.find(({ customerName }) => !customerName)?.id}`);
  await page.getByRole('button', { name: 'Vincular cliente' }).click();
  const retry = page.getByRole('button', { name: 'Tentar de novo' });
  await expect(retry).toBeVisible();
  // The app must not offer to create the customer, who may exist already.
  await expect(page.getByRole('link', { name: 'Cadastrar' })).toBeHidden();

  await page.unroute(customers);
  await retry.click();
  await page.getByRole('button', { name: 'Ana Beatriz Lopes' }).click();
  await expect(page.getByRole('link', { name: 'Ana Beatriz Lopes' })).toBeVisible();
});

test('on a line that has fallen silent two customers pay, and each sale is booked once', async ({
  page,
  shop,
}) => {
  await page.clock.install();
  /** Advances the clock in steps of 5 seconds, so that the app can react to its timers in between. */
  async function pass(seconds: number) {
    for (let left = seconds; left > 0; left -= 5) {
      await page.clock.fastForward(1_000 * Math.min(left, 5));
    }
  }
  await shop.signIn();
  await shop.open('/vender');
  const bag = page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ });
  await bag.waitFor();
  const before = orders.all(shop.api.db).length;
  const speakAgain = shop.api.control.hold({});

  for (const patience of [9, 4]) {
    await bag.click();
    const lookup = page.waitForRequest(/lookup/);
    await page.getByRole('searchbox').fill('7891234567895');
    await page.keyboard.press('Enter');
    await lookup;
    await pass(5);
    await page.getByRole('button', { name: /^Cobrar/ }).click();
    await page.getByRole('radio', { name: /^Dinheiro/ }).click();
    await page.getByRole('button', { name: /^Concluir venda/ }).click();
    if (patience > 5) {
      await pass(5);
      await expect(page.getByText('tudo fica salvo neste aparelho')).toBeVisible();
    }
    await pass(patience % 5);
    await expect(page).toHaveURL(/\/vender\/concluido\/offline/);
    await beginNextSale(page);
  }
  const suppliers = page.waitForRequest(/\/api\/suppliers/);
  await page.getByRole('link', { name: 'Fornecedores' }).click();
  await suppliers;
  await pass(45);
  await expect(page.getByText('Sem conexão com o servidor. Verifique sua internet.')).toBeVisible();

  // From now on the server responds again, also to the requests that it has held back.
  speakAgain();
  await page.getByRole('button', { name: 'Tentar de novo' }).click();
  await page.getByRole('link', { name: 'Vender', exact: true }).click();
  await pass(60);
  await expect(page.getByText(/aguardando envio|Enviando vendas/)).toHaveCount(0);
  await expect.poll(() => orders.all(shop.api.db)).toHaveLength(before + 2);
});
