/*
 * Checks the list of first steps on the home screen at both ends: in a shop that has just signed
 * up, and in one with a single step left. The first test lets the dismissal fail before it
 * succeeds. The second prepares the stores in the database before anybody signs in.
 */
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a new shop is led to its first sale until the owner has seen enough', async ({
  page,
  shop,
}) => {
  await shop.signUp();
  await shop.open('/inicio?bem-vindo=1');
  await expect(page.getByText('Seis passos rápidos para começar a vender.')).toBeVisible();
  await expectAccessible(page, 'first steps');

  const dismiss = page.getByRole('button', { name: 'Dispensar a lista de primeiros passos' });
  // Only one request fails. The first click must therefore leave the list in place, and the second
  // removes it.
  shop.api.control.play({ on: 'PATCH /company/onboarding', kind: 'fail', times: 1 });
  await dismiss.click();
  await expect(page.getByText('Erro inesperado no servidor').first()).toBeVisible();
  await expect(dismiss).toBeVisible();

  await dismiss.click();
  await expect(dismiss).toHaveCount(0);
  await page.getByRole('button', { name: 'Ver passo a passo' }).click();
  await page.getByRole('button', { name: 'Cadastrar cliente' }).click();
  await expect(page).toHaveURL(/\/clientes$/);
  await shop.open('/inicio');
  await expect(page.getByText('Fiado sem caderneta')).toBeVisible();
  await expect(dismiss).toHaveCount(0);
});

test('a shop that sells has its last step among the other cards, for who may take it', async ({
  page,
  shop,
}) => {
  const { db } = shop.api;
  // With no logo in any store, exactly one of the six steps is open.
  for (const { id } of stores.all(db)) stores.change(db, id, { logoUrl: null });
  await shop.signIn();
  await shop.open('/inicio');
  await expect(page.getByText('5 de 6 feitos. Falta 1.')).toBeVisible();
  await page.getByRole('link', { name: 'Coloque a logo da loja' }).click();
  await expect(page).toHaveURL(/\/configuracoes\/loja$/);

  // The logo is still missing, but this account isn't shown the count.
  await shop.signIn('vendas@loja.example');
  await shop.open('/inicio?bem-vindo=1');
  await expect(page.getByText('Mais vendidos hoje')).toBeVisible();
  await expect(page.getByText('5 de 6 feitos.')).toHaveCount(0);
});
