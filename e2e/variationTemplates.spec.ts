/*
 * Checks the templates for product variations: one grows out of a suggestion and is renamed and
 * deleted, another is edited on two pages at once. A suggestion is shown only while no template
 * has taken it up, so it serves as a sign of creation and deletion. The second test depends on its
 * order: both pages load the template before either saves.
 */
import { expect, test } from './shop.ts';

test('a suggestion becomes a template, is changed and deleted', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/variacoes');
  const suggestion = page.getByRole('button', { name: /^Cores básicas Preto, / });
  const values = page.getByLabel('Valores');
  const save = page.getByRole('button', { name: 'Salvar modelo' });

  await suggestion.click();
  // One entry with a comma adds two values.
  await values.fill('Lilás, Coral');
  await values.press('Enter');
  // After an error, the form must keep what was typed.
  shop.api.control.play({ on: 'POST /variation-templates', kind: 'fail', times: 1 });
  await save.click();
  await expect(page.getByRole('dialog', { name: 'Novo modelo' }).getByText('Coral')).toBeVisible();
  await save.click();
  await expect(page.getByText('Modelo criado. Use no cadastro com 1 toque.')).toBeVisible();
  // Once the template exists, its suggestion must be gone.
  await expect(suggestion).toHaveCount(0);

  // The name ends with the added value, which tells the template from the suggestion.
  await page.getByRole('button', { name: /^Cores básicas.*Coral$/ }).click();
  const name = page.getByLabel('Nome do modelo');
  await name.fill('   ');
  await expect(save).toBeDisabled();
  await name.fill(' Cores da estação ');
  await save.click();
  await expect(page.getByText('Modelo atualizado')).toBeVisible();
  await expect(page.getByText('2 modelos')).toBeVisible();

  await page.getByRole('button', { name: 'Opções de Cores da estação' }).click();
  await page.getByRole('menuitem', { name: 'Excluir' }).click();
  await page.getByRole('button', { name: 'Excluir modelo' }).click();
  await expect(page.getByText('Modelo excluído')).toBeVisible();
  // Deleting the template brings the suggestion back, although the template had been renamed.
  await expect(suggestion).toBeVisible();
});

test('two devices that edit one template leave each other their work', async ({
  page,
  shop,
  context,
}) => {
  await shop.signIn();
  await shop.call('POST', '/variation-templates', { name: 'Letras', values: ['P', 'M', 'G'] });
  const other = await context.newPage();
  // Both pages start from P, M, G and add one size each, without saving yet.
  for (const [device, size] of [
    [page, 'GG'],
    [other, 'PP'],
  ] as const) {
    await device.goto(`${shop.api.url}/produtos/variacoes`);
    await device.getByRole('button', { name: /^Letras/ }).click();
    await device.getByLabel('Valores').fill(size);
    await device.getByLabel('Valores').press('Enter');
  }
  await other.getByLabel('Nome do modelo').fill('Letras da estação');
  // The renamed one saves first. The other then saves from an outdated copy, yet must neither undo
  // the new name nor drop PP.
  for (const device of [other, page]) {
    await device.getByRole('button', { name: 'Salvar modelo' }).click();
    await expect(device.getByText('Modelo atualizado')).toBeVisible();
  }
  // PP comes before GG because it was saved first.
  expect(await shop.call('GET', '/variation-templates')).toContainEqual(
    expect.objectContaining({ name: 'Letras da estação', values: ['P', 'M', 'G', 'PP', 'GG'] }),
  );
});
