import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

test.describe('on a phone', () => {
  test.use({ viewport: screens.phone });

  test('a count is opened for one product, unless another one counts it already', async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    await shop.open('/estoque/inventarios');
    await expect(page.getByRole('link', { name: 'Abrir Araras da frente' })).toContainText(
      '26 de 52 itens contados',
    );
    await expectAccessible(page, 'the counts');

    await page.getByRole('button', { name: 'Nova contagem' }).click();
    const sheet = page.getByRole('dialog', { name: 'Nova contagem' });
    await sheet.getByRole('button', { name: 'Começar a contar' }).click();
    await expect(sheet.getByRole('button', { name: 'Abrir a contagem #2' })).toBeVisible();
    await expectAccessible(page, 'a count that overlaps');

    await sheet.getByRole('radio', { name: 'Produtos' }).click();
    await sheet.getByRole('button', { name: 'Escolher produtos' }).click();
    const picker = page.getByRole('dialog', { name: 'Produtos da contagem' });
    await picker.getByRole('searchbox').fill('ciclista');
    await expect(picker.getByRole('listitem')).toHaveCount(1);
    await picker.getByRole('button', { name: 'Bermuda ciclista' }).click();
    await expectAccessible(page, 'the picker');
    await picker.getByRole('button', { name: 'Contar 1 produto' }).click();
    await sheet.getByRole('button', { name: 'Começar a contar' }).click();
    await expect(page.getByText('Contagem #3 aberta com 10 itens')).toBeVisible();
    await expect(page).toHaveURL(/\/estoque\/inventarios\/[\w-]{36}$/);
  });
});
