import { expect, test } from './shop.ts';

test('by keyboard, one goes on where one was: from a paid bill to the next, and into each new screen', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/lancamentos');
  const bills = page.getByRole('button', { name: /^Pagar/ });
  await bills.first().waitFor();
  const open = await bills.count();
  await bills.first().press('Enter');
  await page.getByRole('button', { name: 'Confirmar pagamento' }).press('Enter');
  await expect(bills).toHaveCount(open - 1);
  await expect(bills.first()).toBeFocused();

  await page.getByRole('link', { name: 'Clientes', exact: true }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Clientes' })).toBeFocused();
  await page.getByRole('link', { name: 'Ana Beatriz Lopes' }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Ana Beatriz Lopes' })).toBeFocused();

  await page.getByRole('button', { name: 'Voltar' }).press('Enter');
  await page.getByRole('button', { name: 'Novo cliente' }).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Nome' })).toBeFocused();
});
