import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a store sees itself in its new colours and pictures before it saves them', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/catalogo/identificacao');
  const preview = page.getByRole('img', { name: 'Prévia do catálogo novo' });
  await expect(preview).toBeVisible();
  const picture = { mimeType: 'image/png', buffer: await preview.screenshot() };

  await page.getByLabel('Arquivos dos banners').setInputFiles([
    { ...picture, name: 'inverno.png' },
    { ...picture, name: 'verao.png' },
  ]);
  await expect(page.getByText('2 banners adicionados!')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Salvar' })).toHaveCount(0);

  const added = page.getByRole('img', { name: 'Banner 5' });
  const address = await added.getAttribute('src');
  for (let place = 5; place > 1; place--) {
    await page
      .getByRole('button', { name: 'Mover para cima' })
      .nth(place - 1)
      .click();
  }
  await page.getByRole('radio', { name: 'Amarelo' }).click();
  await page.getByRole('group', { name: 'Cor principal' }).getByLabel('Código').fill('#FFFFFF');
  await expect(preview.locator('.banner img')).toHaveAttribute('src', address ?? '');
  await expect(preview.locator('.coupon')).toHaveCSS('background-color', 'rgb(250, 204, 21)');
  await expect(preview.locator('.bag')).toHaveCSS('color', 'rgb(14, 14, 20)');
  await expectAccessible(page, 'identity of the catalogue');

  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();
  await page.reload();
  await expect(preview.locator('.banner img')).toHaveAttribute('src', address ?? '');
  await expect(page.getByRole('radio', { name: 'Amarelo' })).toBeChecked();
});
