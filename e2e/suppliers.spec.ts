/*
 * Takes suppliers from registration through deletion and undo, then from their details to
 * purchases and back. The first test answers the postal code lookup itself, and the second creates
 * its supplier through the API, so that it starts without purchases. The last ones run once per
 * screen size and check accessibility in each state of the page.
 */
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

// Without the service worker, whose requests to the postal code service the test couldn't intercept.
test.use({ serviceWorkers: 'block' });

test('a supplier is registered, met again as a twin, deleted and brought back', async ({
  page,
  shop,
}) => {
  // The pattern leaves the host open and fits one postal code. It has to be in place before the
  // code is typed, because that starts the lookup that fills in the city.
  await page.route('**/ws/88010000/json/', (route) =>
    route.fulfill({ json: { localidade: 'Florianópolis', uf: 'SC' } }),
  );
  await shop.signIn();
  await shop.open('/estoque/fornecedores');
  await page.getByRole('button', { name: 'Novo fornecedor' }).click();
  await page.getByRole('textbox', { name: 'Nome' }).fill('Ateliê da Ilha');
  await page.getByLabel('CNPJ ou CPF').pressSequentially('44332211000105');
  await page.getByLabel('CEP').fill('88010000');
  await expect(page.getByLabel('Cidade')).toHaveValue('Florianópolis');

  // Another supplier already has this document (CNPJ).
  await page.getByRole('button', { name: 'Cadastrar fornecedor' }).click();
  await expect(page.getByRole('alert')).toContainText('Malharia Serra Azul');
  // A document that is already taken blocks the normal button, but a second one still allows
  // saving. The twin is a warning, not a ban.
  await expect(page.getByRole('button', { name: 'Cadastrar fornecedor' })).toBeDisabled();
  await page.getByRole('button', { name: 'Salvar mesmo assim' }).click();

  // The exact name keeps out other dialogs whose names merely contain that of the supplier.
  const details = page.getByRole('dialog', { name: 'Ateliê da Ilha', exact: true });
  await expect(details).toContainText('Florianópolis/SC · CEP 88010-000');
  await details.getByRole('button', { name: 'Excluir' }).click();
  await page.getByRole('button', { name: 'Excluir fornecedor' }).click();
  await expect(details).toBeHidden();
  const row = page.getByRole('link', { name: 'Ateliê da Ilha' });
  // The row must be gone before the undo. Otherwise the click that follows could hit the old row
  // and prove nothing.
  await expect(row).toBeHidden();
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await row.click();
  await expect(details).toBeVisible();
  // Opening the details adds a step to the browser's history, so going back closes them.
  await page.goBack();
  await expect(details).toBeHidden();
});

test('a supplier leads to a new purchase there, and to those before', async ({ page, shop }) => {
  await shop.signIn();
  const { id } = await shop.call<{ id: string }>('POST', '/suppliers', { name: 'Ateliê da Ilha' });
  await shop.open(`/estoque/fornecedores?id=${id}`);
  await page.getByText('Nenhuma compra com este fornecedor ainda.').waitFor();
  await page.getByRole('button', { name: 'Nova compra' }).click();
  await page.getByRole('button', { name: 'Salvar rascunho' }).click();
  // The purchase number isn't known beforehand, so any number fits.
  const purchase = page.getByRole('heading', { name: /^Compra #/ });
  await purchase.waitFor();

  await shop.open(`/estoque/fornecedores?id=${id}`);
  // Drafts count among the purchases of a supplier: the link starts with the number and ends with
  // the draft status.
  await page.getByRole('link', { name: /^#\d+.*Rascunho$/ }).click();
  await expect(purchase).toBeVisible();
});

// Makes a separate test for each screen size, so a failure names the size.
for (const [screen, viewport] of Object.entries(screens)) {
  test(`the suppliers can be used by everyone on a ${screen}`, async ({ page, shop }) => {
    await page.setViewportSize(viewport);
    await shop.signIn();
    await shop.open('/estoque/fornecedores');
    const row = page.getByRole('link', { name: 'Malharia Serra Azul' });
    await row.waitFor();
    await expectAccessible(page, 'list');
    await row.click();
    await page.getByText('Últimas compras').waitFor();
    await expectAccessible(page, 'details');
    await page.getByRole('button', { name: 'Editar' }).click();
    await page.getByRole('textbox', { name: 'Nome' }).fill('');
    await page.getByRole('button', { name: 'Salvar alterações' }).click();
    // Waits for the message, so that the check below sees the form in its refused state.
    await page.getByText('Informe o nome do fornecedor').waitFor();
    await expectAccessible(page, 'form, refused');
  });
}
