/*
 * Walks through the import of a product spreadsheet in the browser, from the chosen file to the
 * final summary. Before each test the shop signs in and the import dialog is opened, so that a
 * test begins by handing over its rows with `choose`. One test mixes bad rows into a large file,
 * the other lets the second request fail. Both steer the server through `shop.api.control` and
 * read the outcome from the page.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './shop.ts';

async function choose(page: Page, ...lines: string[]) {
  await page.getByLabel('Planilha', { exact: true }).setInputFiles({
    name: 'sistema-antigo.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(lines.join('\r\n')),
  });
}

test.beforeEach(async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos');
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Importar planilha' }).click();
});

test('two thousand products come in, and every row left out is named', async ({ page, shop }) => {
  const rows = Array.from({ length: 2_000 }, (_, at) => `Peça ${at + 1};R$ 1.299;P-${at + 1};3`);
  rows[1_499] = 'Peça sem preço;sob consulta;P-1500;3';
  rows[1_899] = 'Peça repetida;10;p-1;3';
  await choose(page, 'Produto;Valor;Código;Estoque', ...rows);
  await expect(page.getByText('1 com erro')).toBeVisible();
  await expect(page.getByText('preço inválido (sob consulta)')).toBeVisible();
  await expect(page.getByText('mesmo código da linha 2')).toBeVisible();

  // Keeps the import running while Escape is pressed, which must not end it.
  const goOn = shop.api.control.hold({ on: 'POST /products/import' });
  await page.getByRole('button', { name: 'Importar 1.998 produtos' }).click();
  await expect(page.getByRole('progressbar', { name: 'Importando...' })).toBeVisible();
  await page.keyboard.press('Escape');
  goOn();
  await expect(page.getByRole('heading', { name: '1.998 produtos importados!' })).toBeVisible();
  await expect(page.getByRole('listitem').filter({ hasText: 'Linha 1501' })).toContainText(
    'preço inválido',
  );
  await expect(page.getByRole('listitem').filter({ hasText: 'Linha 1901' })).toContainText(
    'Já cadastrado como “Peça 1”',
  );

  await page.getByRole('button', { name: 'Ver produtos' }).click();
  await page.getByRole('searchbox').fill('Peça 77');
  await expect(page.getByText('R$ 1.299,00').first()).toBeVisible();
});

test('after a failure the rest is imported, and nothing twice', async ({ page, shop }) => {
  const rows = Array.from({ length: 1_200 }, (_, at) => `Meia ${at + 1};10`);
  await choose(page, 'nome;preço', ...rows);
  const on = 'POST /products/import';
  // The first request passes and the second fails. As 1,000 products are in by then, the retry has
  // 200 left, and a total above 1,200 would mean that some came in twice.
  shop.api.control.play({ on, times: 1 }, { on, kind: 'fail', times: 1 });
  await page.getByRole('button', { name: 'Importar 1.200 produtos' }).click();
  await expect(page.getByRole('alert')).toContainText(
    '1.000 produtos importados, mas o restante falhou: Erro inesperado no servidor.',
  );
  await page.getByRole('button', { name: 'Importar o restante' }).click();
  await expect(page.getByRole('heading', { name: '1.200 produtos importados!' })).toBeVisible();
});
