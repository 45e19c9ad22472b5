import { expect, test } from './shop.ts';

test('changed settings are kept or given up, never lost on the way', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/configuracoes/geral');
  const zone = page.getByLabel('Fuso horário');
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await expect(zone).toHaveValue('America/Sao_Paulo');
  await expect(save).toHaveCount(0);

  await zone.selectOption('America/Manaus');
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  await page.getByRole('button', { name: 'Voltar' }).click();
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await page.getByRole('button', { name: 'Descartar' }).click();
  await expect(zone).toHaveValue('America/Sao_Paulo');
  await expect(save).toHaveCount(0);

  await page.getByRole('switch', { name: 'Ocultar valores por padrão' }).click();
  await save.click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();
  await expect(save).toHaveCount(0);
  await page.reload();
  await expect(page.getByRole('switch', { name: 'Ocultar valores por padrão' })).toBeChecked();
  await page.getByRole('link', { name: 'Pedidos' }).first().click();
  await expect(page).toHaveURL(/pedidos/);
});

test('who may not change settings sees them, and has the theme', async ({ page, shop }) => {
  await shop.signIn('vendas@loja.example');
  await shop.open('/configuracoes/geral');
  await expect(page.getByRole('note')).toContainText('Você pode ver estas configurações');
  await expect(page.getByLabel('Moeda')).toBeDisabled();
  await page.getByRole('radio', { name: 'Escuro' }).click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  await expect(page.getByRole('button', { name: 'Salvar alterações' })).toHaveCount(0);
});
