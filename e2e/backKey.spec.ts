import { expect, test } from './shop.ts';

test('the back key closes what lies over a page, one at a time, before it leaves', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await shop.signIn();
  await shop.open('/financas');
  await page
    .getByRole('link', { name: /^Lançamentos/ })
    .first()
    .click();
  await expect(page).toHaveURL(/lancamentos$/);
  const places = () => page.evaluate(() => history.length);
  const before = await places();

  await page.getByRole('button', { name: /^Internet e telefone/ }).click();
  const sheet = page.getByRole('dialog', { name: 'Internet e telefone' });
  await sheet.getByRole('button', { name: 'Excluir' }).click();
  const question = page.getByRole('alertdialog', { name: 'Excluir lançamento?' });
  await expect(question).toBeVisible();
  await page.goBack();
  await expect(question).toHaveCount(0);
  await expect(sheet).toBeVisible();
  await page.goBack();
  await expect(sheet).toHaveCount(0);
  await expect(page).toHaveURL(/lancamentos$/);
  await expect.poll(places).toBe(before);
  await page.goBack();
  await expect(page).toHaveURL(/financas$/);
});
