import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { CatalogSettings } from '@torvi/contracts';
import sharp from 'sharp';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { expect, test } from './shop.ts';

const decoder = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm');

async function textsIn(picture: Buffer): Promise<string[]> {
  prepareZXingModule({ overrides: { wasmBinary: (await readFile(decoder)).buffer } });
  const codes = await readBarcodes(picture, { formats: ['QRCode'] });
  return codes.map(({ text }) => text);
}

test('the printed sheet and the poster lead to the longest address, in any colour', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const look = { slug: 'moda-praia-'.repeat(5).slice(0, 48), primaryColor: '#FACC15' };
  const { url } = await shop.call<CatalogSettings>('PATCH', '/catalog', look);
  await shop.open('/catalogo');

  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Baixar' }).click();
  const poster = await readFile(await (await download).path());
  expect(await textsIn(poster)).toEqual([url]);
  // Around the QR code, the poster has the store's colour. The code itself must be black on white, so that cameras can
  // read it.
  const code = sharp(poster).extract({ left: 160, top: 290, width: 760, height: 760 });
  const pixels = (await code.removeAlpha().raw().toBuffer()).toString('hex').match(/.{6}/g);
  expect(new Set(pixels)).toEqual(new Set(['ffffff', '000000']));

  await page.getByRole('button', { name: 'Imprimir' }).click();
  const sheet = page.locator('iframe');
  // Shows the print preview in the size of an A4 page without its margins.
  await sheet.evaluate((frame) => {
    frame.style.cssText = 'position: fixed; inset: 0; z-index: 999; width: 174mm; height: 261mm';
    frame.style.background = 'white';
  });
  await expect.poll(async () => textsIn(await sheet.screenshot())).toEqual([url]);
  const fits = await sheet.evaluate((frame: HTMLIFrameElement) => {
    const { scrollWidth = 0, scrollHeight = 0 } = frame.contentDocument?.documentElement ?? {};
    return scrollWidth <= frame.clientWidth && scrollHeight <= frame.clientHeight;
  });
  expect(fits).toBe(true);
});

test('a shop takes a new address, leaves the air and comes back, and sets how it takes orders', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/catalogo');

  await page.getByRole('link', { name: 'editar' }).click();
  await page.getByRole('textbox', { name: 'Nome no endereço' }).fill('Flor & Maré');
  await expect(page.getByText('Endereço disponível!')).toBeVisible();
  await page.getByRole('button', { name: 'Salvar endereço' }).click();
  await expect(page.getByText('Endereço atualizado!')).toBeVisible();
  await expect(page).toHaveURL(/\/catalogo$/);
  await expect(page.getByRole('link', { name: /\/flor-mare$/ })).toBeVisible();

  const publication = page.getByRole('switch', { name: 'Publicar catálogo online' });
  await publication.click();
  await expect(page.getByText('Fora do ar: os clientes')).toBeVisible();
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(page.getByText('Catálogo publicado de novo!')).toBeVisible();
  await expect(publication).toBeChecked();

  await page.getByRole('link', { name: /^Pedidos Pedido mínimo/ }).click();
  const rules = page.getByRole('dialog', { name: 'Pedidos pelo catálogo' });
  await rules.getByLabel('Pedido mínimo').fill('50,00');
  await rules.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Pedidos pelo catálogo ligados!')).toBeVisible();
  const catalog = await shop.call<CatalogSettings>('GET', '/catalog');
  expect(catalog).toMatchObject({ slug: 'flor-mare', isPublished: true, minOrderCents: 50_00 });

  // The link closes the dialog and opens another page. Closing the dialog must not undo this navigation.
  await page.getByRole('link', { name: /^Pedidos Pedido mínimo/ }).click();
  await rules.getByRole('link', { name: 'Configurar' }).click();
  await expect(rules).toBeHidden();
  await expect(page).toHaveURL(/\/configuracoes\/frete$/);
  await page.goBack();
  await expect(rules).toBeVisible();
});
