import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { expect, test } from './shop.ts';

/** What the oldest browsers named in vite.config.ts lack, or some of them. */
const tooNew = [
  'URL.canParse',
  'URL.parse',
  'AbortSignal.any',
  'Array.fromAsync',
  'Map.groupBy',
  'Object.groupBy',
  'Promise.try',
  'Promise.withResolvers',
  'RegExp.escape',
  'Set.prototype.difference',
  'Set.prototype.intersection',
  'Set.prototype.union',
  ...[
    'every',
    'filter',
    'find',
    'flatMap',
    'forEach',
    'map',
    'reduce',
    'some',
    'take',
    'toArray',
  ].map((method) => `Iterator.prototype.${method}`),
  'Document.prototype.startViewTransition',
  'Element.prototype.checkVisibility',
  'HTMLElement.prototype.showPopover',
  'navigator.userActivation',
  'requestIdleCallback',
];

test('the oldest browsers sign in, sell, and send a sale that was kept', async ({ page, shop }) => {
  await page.addInitScript((names) => {
    for (const name of names) {
      const path = name.split('.');
      const last = path.pop() ?? '';
      const owner = path.reduce((outer, key) => Reflect.get(outer, key), globalThis);
      Reflect.deleteProperty(owner, last);
    }
  }, tooNew);

  await shop.open('/vender');
  await page.getByLabel('E-mail').fill('dona@loja.example');
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  shop.api.control.play({ on: 'POST /orders', kind: 'disconnect' });
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);

  await shop.open('/vender');
  await expect
    .poll(() => orders.all(shop.api.db).filter((order) => order.createdOffline))
    .toHaveLength(1);
});

test('an older browser asks for an update instead of starting the app', async ({ page, shop }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'toSorted'));
  await shop.open('/vender');
  await expect(page.getByRole('heading', { name: 'Atualize o navegador' })).toBeVisible();
  await page.waitForLoadState();
  await expect(page.getByLabel('E-mail')).toHaveCount(0);
});
