import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('the owner finds out who changed the PIX key, and pages on while the shop works', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const sellTo = (city: string) =>
    shop.call('PATCH', '/company/settings/payment', {
      pix: { enabled: true, keyType: 'email', key: `${city}@loja.example`, merchantCity: city },
    });
  for (let count = 1; count <= 32; count++) await sellTo(`C${count}`);
  await shop.open('/configuracoes/atividades');
  await page.getByLabel('Área').selectOption('Configurações');
  const rows = page.getByRole('region', { name: 'Hoje' }).getByRole('listitem');
  await expect(page.getByText('Mostrando 30 de 32')).toBeVisible();
  await expectAccessible(page, 'activity log');

  // New entries push older ones from the first page to the second.
  for (let count = 33; count <= 37; count++) await sellTo(`C${count}`);
  await page.getByRole('button', { name: 'Carregar mais' }).click();
  await expect(page.getByText('Mostrando 32 de 32')).toBeVisible();
  await expect(rows).toHaveCount(32);

  await rows.first().getByRole('button').click();
  const details = page.getByRole('dialog', { name: 'Alterou as formas de pagamento' });
  await expect(details.getByRole('listitem').filter({ hasText: 'Chave' })).toHaveText(
    'Pix › ChaveC31@loja.exampleC32@loja.example',
  );
  await expectAccessible(page, 'an entry of the log');
  await details.getByRole('button', { name: 'Fechar' }).last().click();

  await page.getByLabel('Área').selectOption('Acesso e segurança');
  await expect(page.getByText('1 registro', { exact: true })).toBeVisible();
  const search = page.getByRole('searchbox', { name: 'Buscar atividades' });
  await search.fill('sangria');
  await expect(page.getByText('Tente mudar a busca ou os filtros.')).toBeVisible();
  await page.getByRole('button', { name: 'Limpar filtros' }).click();
  await expect(search).toHaveValue('sangria');
});

test('who may not see the log is told whom to ask', async ({ page, shop }) => {
  await shop.signIn('vendas@loja.example');
  await shop.open('/configuracoes/atividades');
  await expect(page.getByRole('heading', { name: 'Sem acesso' })).toBeVisible();
  expect(shop.api.control.receivedBy('GET /audit')).toEqual([]);
});
