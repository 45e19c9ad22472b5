/*
 * Downloads two reports through the export screen and checks the files themselves, first a
 * customer spreadsheet and then a sales PDF. Both go through `save`, which returns the name and
 * the bytes of the downloaded file. The customer created at the start supplies the row that is
 * looked up in the spreadsheet. The choices made for the sales report have to survive a reload
 * before it is saved.
 */
import { readFile } from 'node:fs/promises';
import { readSheet } from '../app/core/sheets/readSheet.ts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a report comes as the file that was chosen, and the choice is remembered', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // The name looks like a formula. The spreadsheet must give it back as the text "=1+1", not as a
  // calculated 2.
  await shop.call('POST', '/customers', { name: '=1+1', phone: '11987654321' });
  await page.setViewportSize(screens.phone);
  await shop.open('/configuracoes/exportar');
  const download = page.getByRole('button', { name: 'Baixar relatório' });
  async function save() {
    // The wait begins before the click, so that a download that starts at once isn't missed.
    const [file] = await Promise.all([page.waitForEvent('download'), download.click()]);
    await expect(page.getByText('Relatório baixado!').last()).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    return { name: file.suggestedFilename(), content: await readFile(await file.path()) };
  }

  await page.getByRole('button', { name: /^Clientes/ }).click();
  await expect(page.getByText('mostra a situação de hoje')).toBeVisible();
  const { name, content } = await save();
  expect(name).toMatch(/^clientes-.+\.xlsx$/);
  const { rows } = await readSheet(new File([new Uint8Array(content)], name), () => true);
  const customer = rows.find(({ cells }) => cells[0] === '=1+1')?.cells;
  expect(customer?.[1]).toBe('(11) 98765-4321');
  expect(customer?.at(-1)).toMatch(/^\d\d\/\d\d\/20\d\d$/);

  await page.getByRole('button', { name: /^Vendas/ }).click();
  await page.getByLabel('Período').selectOption('custom');
  await page.getByRole('radio', { name: /^PDF/ }).click();
  await expectAccessible(page, 'report sheet');
  // An empty start date and one after the end date both block the download.
  await page.getByLabel('De', { exact: true }).fill('');
  await expect(download).toBeDisabled();
  await page.getByLabel('De', { exact: true }).fill('2099-01-01');
  await expect(page.getByRole('alert')).toHaveText('A data final vem antes da inicial.');
  await expect(download).toBeDisabled();

  await page.reload();
  await page.getByRole('button', { name: /^Vendas/ }).click();
  await expect(page.getByLabel('Período')).toHaveValue('custom');
  await expect(page.getByLabel('De', { exact: true })).toHaveValue(/-01$/);
  const report = await save();
  expect(report.name).toMatch(/^vendas-.+\.pdf$/);
  // Every PDF begins with these five bytes, whatever it shows.
  expect(report.content.subarray(0, 5).toString()).toBe('%PDF-');
});
