import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliDecompressSync } from 'node:zlib';
import { permissionKeys, type SessionRecord } from '@torvi/contracts';
import { startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { test as base, expect, Shop } from '../shop.ts';
import figures from './figures.json' with { type: 'json' };
import { figuresOf } from './figures.ts';

const kept = (name: string) =>
  brotliDecompressSync(readFileSync(fileURLToPath(new URL(name, import.meta.url))));

/** Opens the store and the browser storage that `keep.ts` saved with the previous version. */
const test = base.extend({
  shop: async ({ page, context, app }, use, testInfo) => {
    const data = testInfo.outputPath('data');
    mkdirSync(data, { recursive: true });
    writeFileSync(join(data, 'torvi.db'), kept('shop.db.br'));
    const api = await startLocalApi({ data, port: 0, app });
    const device = kept('device.json.br')
      .toString()
      .replaceAll(/http:\/\/localhost:\d+/g, api.url)
      // Makes the stored data look new, since the app deletes data that is older than a week.
      .replace(/(timestamp\\":)\d+/, `$1${Date.now()}`);
    await context.setStorageState(JSON.parse(device));
    await use(new Shop(page, api));
    await api.close();
  },
});

test('a shop and its counter go on after an update where they were', async ({
  page,
  shop,
  context,
}) => {
  await shop.call('POST', '/auth/login', {
    email: 'bia@loja.example',
    password: 'senha-comprida',
  });
  expect(await figuresOf(shop)).toEqual(figures);
  const { membership } = await shop.call<SessionRecord>('GET', '/auth/me');
  expect(membership?.permissions).toEqual(permissionKeys);

  await context.route('**/api/**', (route) => route.abort());
  await shop.open('/vender');
  const cart = page.getByRole('list', { name: 'Itens da venda' });
  await expect(cart.getByRole('listitem')).toHaveText([/Café torrado/]);
  await page.getByRole('button', { name: /^Adicionar Café torrado/ }).click();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page.getByRole('heading', { name: 'Venda salva!' })).toBeVisible();

  // The previous version's data in the browser history may not work in the new version.
  await page.evaluate(() => history.replaceState({ ...history.state, usr: { receipt: {} } }, ''));
  await page.reload();
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  // Back online, the app sends both offline sales: one piece was sold before the update, and two in this test.
  await context.unroute('**/api/**');
  await shop.open('/vender');
  const coffee = 'Café torrado';
  const stock = async () => (await figuresOf(shop)).stock;
  await expect.poll(stock).toMatchObject({ [coffee]: figures.stock[coffee] - 3 });
});
